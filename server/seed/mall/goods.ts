import type { ClipName } from '../album.ts'
import type { CategoryName } from './categories.ts'
import type { ShopName } from './shops.ts'

export interface Row {
  name: string
  category: CategoryName
  picture: string
  /** In yuan. Not needed if `specs` contains the prices. */
  price?: number
  /** The former price. If the variants have different prices, this is the former price of the cheapest variant. */
  was?: number
  /** The values of each spec (such as colour or size): a text with spaces between them, or an object with the price or picture of each value. */
  specs?: Record<string, string | Record<string, number | string>>
  /** The size, weight or another detail, the pets for which the goods are suitable, and the shelf life. */
  facts: [specifications: string, growthStage?: string, exp?: string]
  /** The description. Each "!" is followed by the name of a picture. */
  text: string
  clip?: ClipName
  /** The stock of the goods, or of each variant. If missing, the stock is a random number. */
  stock?: number
  /** True if the seller has taken the goods off sale. */
  isKeptBack?: true
}

const cheap = { postage: 8, noPostage: 59 }
const heavy = { postage: 12, noPostage: 99 }
export const postageOf: Record<ShopName, { postage: number; noPostage: number | null }> = {
  毛球杂货铺: cheap,
  豆豆粮仓: heavy,
  陈妈的零食铺: cheap,
  兔兔草料铺: { postage: 6, noPostage: 49 },
  队长出行装备: { postage: 0, noPostage: null },
}

export const goods: Record<ShopName, Row[]> = {
  豆豆粮仓: [
    { name: '鸡肉冻干双拼全价猫粮', category: '猫粮', picture: 'good-chicken', was: 82, specs: { 口味: { 鸡肉: 'good-chicken', 鸭肉: 'good-chicken-coral', 兔肉: 'good-chicken-sand' }, 重量: { '1.5kg': 69.9, '3kg': 129.9, '6kg': 239 } }, facts: ['1.5–6kg', '成猫', '18个月'], text: '每一口都有冻干，先挑冻干吃的猫，第二天把粮也吃完了。\n颗粒直径九毫米，不大不小。换粮请混旧粮，慢慢来七天。!doudou-meal-happy' },
    { name: '三文鱼无谷全价猫粮 1.8kg', category: '猫粮', picture: 'good-salmon', price: 98, facts: ['1.8kg', '全阶段', '18个月'], text: '三文鱼排在配料表第一位，没有谷物，没有诱食剂。\n有一点鱼味，请密封保存，不然厨房会来很多猫。!huahua-meal' },
    { name: '幼猫奶糕粮，小颗粒', category: '猫粮', picture: 'good-salmon-rose', was: 52, specs: { 重量: { '500g': 45, '1.5kg': 118 } }, facts: ['500g–1.5kg', '两个月到一岁', '12个月'], text: '颗粒只有四毫米，乳牙也咬得动。用温水泡三分钟就是奶糕。!boluo-meal' },
    { name: '室内成猫体重管理粮', category: '猫粮', picture: 'good-beef-slate', price: 138, was: 158, facts: ['2kg', '绝育成猫', '18个月'], text: '脂肪低三成，纤维多一点，吃得饱，长得慢。\n每天喂多少，背面有一张按体重的表。!buding-meal-happy' },
    { name: '鸭肉梨全价狗粮', category: '狗粮', picture: 'good-puppy', specs: { 适合: '小型犬 中大型犬', 重量: { '2kg': 89, '5kg': 198, '10kg': 359 } }, facts: ['2–10kg', '成犬', '18个月'], text: '鸭肉不上火，梨是真的梨。容易泪痕的狗狗可以试试。!jimao-meal-happy' },
    { name: '幼犬羊奶粮 2kg', category: '狗粮', picture: 'good-puppy-plum', price: 96, was: 112, facts: ['2kg', '幼犬', '18个月'], text: '加了羊奶粉，泡开是奶香味。断奶以后的第一袋粮。!duanduan-meal' },
    { name: '牛肉无谷狗粮，大颗粒', category: '狗粮', picture: 'good-beef', specs: { 重量: { '3kg': 149, '12kg': 499 } }, facts: ['3–12kg', '中大型成犬', '18个月'], text: '颗粒有一枚硬币大，逼着它嚼两下再咽。!dahuang-meal' },
    { name: '老年犬关节护理粮', category: '狗粮', picture: 'good-puppy-blue', price: 168, stock: 1, facts: ['3kg', '七岁以上', '15个月'], text: '添加软骨素和鱼油，颗粒松脆，牙口不好也能吃。' },
    { name: '猫主食罐 85g×6', category: '猫罐头', picture: 'good-cans', was: 72, specs: { 口味: { 三种口味: 'good-cans', 只要鸡肉: 'good-cans-coral', 只要吞拿鱼: 'good-cans-blue' } }, price: 59.9, facts: ['85g×6', '全阶段', '24个月'], text: '可以当饭吃的罐头，肉含量九成五。拉环请往身体外侧拉。!doudou-carton' },
    { name: '鸡肉汤罐，补水神器', category: '猫罐头', picture: 'good-dented-mint', price: 12.8, facts: ['80g', '全阶段', '24个月'], text: '一半是汤。不爱喝水的猫，会先把汤喝完。' },
    { name: '小型犬拌饭罐 100g×12', category: '猫罐头', picture: 'good-cans-amber', price: 88, was: 99, facts: ['100g×12', '小型成犬', '24个月'], text: '挑食的日子开一罐，拌进干粮里，碗会被舔得发亮。!changchang-meal' },
    { name: '家用宠物体重秤', category: '家庭药箱', picture: 'good-scale', price: 159, stock: 6, facts: ['精确到5g', '30kg以内'], text: '动来动去也能称准。体重每月记一次，比看肚子可靠。' },
    { name: '随手一包试吃装', category: '猫粮', picture: 'good-salmon-amber', price: 0.9, facts: ['30g×3', '全阶段', '12个月'], text: '三种口味各三十克，先问问它的意见。' },
  ],
  毛球杂货铺: [
    { name: '豆腐猫砂 6L', category: '猫砂', picture: 'good-litter', price: 39.9, was: 46, specs: { 香味: { 原味: 'good-litter', 绿茶: 'good-litter-mint', 水蜜桃: 'good-litter-rose' } }, facts: ['6L，约2.6kg'], text: '结团快，可以冲马桶，一次冲一团。灰尘少，黑猫踩完还是黑的。!still-litter' },
    { name: '矿砂豆腐砂混合 10L', isKeptBack: true, category: '猫砂', picture: 'good-litter-slate', price: 59, facts: ['10L，约6kg'], text: '三分矿砂七分豆腐砂，吸味更快。多猫家庭用得上。' },
    { name: '松木猫砂 8kg', category: '猫砂', picture: 'good-litter-amber', price: 52, stock: 0, facts: ['8kg'], text: '遇水变成木屑，有一点森林的味道。要配双层猫砂盆。' },
    { name: '半封闭大号猫砂盆', category: '猫砂盆', picture: 'good-tray', specs: { 颜色: { 雾蓝: 'good-tray', 奶粉: 'good-tray-rose', 薄荷: 'good-tray-mint' } }, price: 79, was: 99, facts: ['58×42×40cm'], text: '边高二十厘米，刨坑选手也不会把砂送到客厅。附一把铲子。' },
    { name: '羽毛逗猫棒，可换头', category: '逗猫玩具', picture: 'good-wand', price: 9.9, specs: { 手柄: { 紫色: 'good-wand', 珊瑚色: 'good-wand-coral', 薄荷色: 'good-wand-mint' } }, clip: 'wand', facts: ['杆长60cm'], text: '羽毛会掉，所以送三个替换头。玩完请收起来，别让它自己吃掉。!huahua-play-wide' },
    { name: '毛线球三个装', category: '逗猫玩具', picture: 'good-yarn', price: 15.8, facts: ['直径6cm×3'], text: '外面是毛线，里面缝死了，拆不开也吞不下去。' },
    { name: '铃铛小老鼠', category: '逗猫玩具', picture: 'good-mouse', price: 6.5, specs: { 颜色: '灰色 棕色', 数量: { 一只: 6.5, 五只: 28 } }, facts: ['长8cm'], text: '尾巴结实，肚子里有铃铛。最后都会在沙发底下找到。' },
    { name: '波浪猫抓板，抓完还能躺', category: '猫抓板', picture: 'good-scratcher', price: 22, stock: 40, specs: { 颜色: { 原木: 'good-scratcher', 深灰: 'good-scratcher-slate' }, 尺寸: { 小号: 22, 大号: 36 } }, facts: ['45–60cm'], text: '瓦楞纸压得很紧，掉屑少。弧度刚好托住一只猫的腰。!doudou-tower' },
    { name: '可拆洗圆窝', category: '窝垫', picture: 'good-bed', specs: { 颜色: { 蓝色: 'good-bed', 粉色: 'good-bed-rose', 绿色: 'good-bed-mint', 灰色: 'good-bed-slate' }, 尺寸: { 小号: 79, 中号: 99, 大号: 119 } }, was: 99, facts: ['45–70cm'], text: '垫子可以整个拆下来机洗。边沿软，下巴有地方放。!buding-blanket-asleep' },
    { name: '珊瑚绒小毯子', category: '毯子', picture: 'good-blanket', price: 29.9, specs: { 颜色: { 珊瑚: 'good-blanket', 灰蓝: 'good-blanket-slate', 薄荷: 'good-blanket-mint' } }, facts: ['70×100cm'], text: '一面长毛一面短毛，踩奶手感很好。掉下来的毛一抖就走。!meiqiu-bed-wide' },
    { name: '慢食碗', category: '碗', picture: 'good-slowbowl', price: 32, specs: { 颜色: { 粉色: 'good-slowbowl', 薄荷: 'good-slowbowl-mint', 蓝色: 'good-slowbowl-blue' } }, facts: ['直径22cm'], text: '把三十秒的饭变成五分钟，吃太快会吐的孩子需要它。' },
    { name: '静音循环饮水机', category: '饮水机', picture: 'good-fountain', price: 129, was: 169, specs: { 款式: { 标准款: 129, 无线款: 199 } }, facts: ['2.2L'], text: '水一直在流，它就一直想喝。滤芯每月换一次，晚上听不见声音。' },
    { name: '饮水机滤芯四片装', category: '饮水机', picture: 'good-fountain-mint', price: 25, facts: ['四片，约四个月'], text: '适用于本店两款饮水机。泡十分钟再装上。' },
  ],
  陈妈的零食铺: [
    { name: '冻干鸡胸肉小罐', category: '猫零食', picture: 'good-freeze', price: 26, was: 32, specs: { 口味: { 鸡胸: 'good-freeze', 鹌鹑: 'good-freeze-amber', 三文鱼: 'good-freeze-blue' }, 份量: { '60g': 26, '150g': 58 } }, facts: ['60–150g', '全阶段', '18个月'], text: '整块鸡胸肉冻干，捏碎了拌饭，整块当奖励。!juanjuan-meal-happy' },
    { name: '蛋黄小方', category: '猫零食', picture: 'good-freeze-mint', price: 19.9, facts: ['80g', '三个月以上', '12个月'], text: '只有蛋黄。一天一颗，毛会亮。' },
    { name: '手撕鸭肉干', category: '磨牙零食', picture: 'good-bones-coral', price: 23.5, facts: ['100g', '三个月以上', '9个月'], text: '低温烘了十二个小时，有嚼头，不掉渣。打开以后放冰箱。' },
    { name: '牛皮磨牙骨', category: '磨牙零食', picture: 'good-bones', specs: { 尺寸: { '小号×5': 18, '中号×3': 22, '大号×1': 19 } }, facts: ['10–25cm', '六个月以上', '24个月'], text: '替你的拖鞋挡一个月。请在旁边看着它吃，快吃完时收走最后一口。!bige-carton' },
    { name: '羊奶洁齿棒 14支', category: '磨牙零食', picture: 'good-bones-sand', price: 28, was: 35, facts: ['14支', '六个月以上', '18个月'], text: '纹路会刮到后面的牙。每天一支，刷牙也还是要刷。' },
    { name: '鸡肉南瓜鲜食盒', category: '猫罐头', picture: 'good-dented', price: 16.8, specs: { 口味: '鸡肉南瓜 牛肉土豆 鳕鱼西兰花' }, facts: ['120g', '全阶段', '冷冻6个月'], text: '当天做，当天冻，冰袋送到家。拆开隔水热一下，厨房会来客人。!juanjuan-meal-square' },
    { name: '生日蛋糕预拌粉', category: '磨牙零食', picture: 'good-greens-rose', price: 35, stock: 3, facts: ['200g，可做两个'], text: '加一个鸡蛋和半碗水，蒸十五分钟。蜡烛请在吃之前拿掉。!chaiqi_buding-birthday' },
    { name: '牛肉粒训练零食', category: '磨牙零食', picture: 'good-puppy-cocoa', price: 21.9, facts: ['150g', '三个月以上', '12个月'], text: '一粒只有指甲盖的四分之一，练一百次也不会饱。!bige-play' },
    { name: '三文鱼冻干礼盒', category: '猫零食', picture: 'good-freeze-plum', price: 128, was: 158, stock: 2, facts: ['4罐×60g', '全阶段', '18个月'], text: '四种口味，一张手写的卡片。送给照顾你家猫的那位朋友。' },
    { name: '猫草种植盒', category: '猫零食', picture: 'good-greens-leaf', price: 9.9, facts: ['一盒，七天发芽'], text: '浇水，放窗台，七天以后开饭。帮它把毛球送出来。' },
  ],
  兔兔草料铺: [
    { name: '当季提摩西草', category: '草料', picture: 'good-hay', specs: { 切法: '一割 二割', 重量: { '500g': 29, '1kg': 49, '3kg': 129 } }, clip: 'munch', facts: ['500g–3kg', '六个月以上', '12个月'], text: '兔子每天八成的饭应该是草。一割粗一点磨牙，二割软一点好吃。!kele-meal' },
    { name: '苜蓿草 500g', category: '草料', picture: 'good-greens-mint', price: 32, facts: ['500g', '六个月以下', '12个月'], text: '长身体的小朋友吃这个，长大了请换提摩西。!bobo-meal' },
    { name: '成兔低脂兔粮', category: '小宠主粮', picture: 'good-greens', price: 45, specs: { 重量: { '1kg': 45, '2.5kg': 99 } }, facts: ['1–2.5kg', '成兔', '12个月'], text: '纤维二十五以上，没有彩色的小零食混在里面。' },
    { name: '仓鼠金丝熊谷物粮', category: '小宠主粮', picture: 'good-greens-amber', price: 19.9, clip: 'wheel', facts: ['600g', '仓鼠', '12个月'], text: '十九种谷物和种子。塞进腮帮子的也算吃过。!huasheng-meal' },
    { name: '豚鼠维C粮', category: '小宠主粮', picture: 'good-greens-plum', price: 42, facts: ['1.5kg', '豚鼠', '9个月'], text: '豚鼠自己不会合成维生素C，每天都要从饭里来。' },
    { name: '鹦鹉小米穗', category: '小宠零食', picture: 'good-hay-amber', price: 12.5, facts: ['100g', '中小型鹦鹉'], text: '挂在笼子里，吃饭和玩是同一件事。!douya-perch-wide' },
    { name: '脱水胡萝卜粒', category: '小宠零食', picture: 'good-carrot', price: 9.9, facts: ['120g', '兔子和豚鼠', '12个月'], text: '甜，所以一天两三粒就好。它会假装没吃过。' },
    { name: '苹果木磨牙枝', category: '小宠零食', picture: 'good-bones-cocoa', price: 8.8, facts: ['100g', '兔子和鼠类'], text: '自家果园剪下来的枝条，晒过，没有打药。' },
  ],
  队长出行装备: [
    { name: '反光牵引绳，手感不勒', category: '牵引绳', picture: 'good-leash', specs: { 颜色: { 橙色: 'good-leash', 蓝色: 'good-leash-blue', 绿色: 'good-leash-mint' }, 长度: { '1.5米': 39, '2米': 45, '5米': 69 }, 粗细: '小型犬 中型犬 大型犬' }, was: 49, facts: ['1.5–5米'], text: '夜里车灯一照就亮。手柄里垫了棉，被二哈拖了两年，手还在。!jimao-park-stand-wide' },
    { name: '防爆冲胸背', category: '牵引绳', picture: 'good-collar-coral', specs: { 尺码: { 'S 3–6kg': 59, 'M 6–12kg': 65, 'L 12–25kg': 72, 'XL 25–40kg': 79 } }, facts: ['S–XL'], text: '胸前一个环，一冲就转回来面对你。量胸围再选，比体重准。' },
    { name: '刻名字项圈', category: '项圈', picture: 'good-collar', price: 36, specs: { 颜色: { 紫色: 'good-collar', 蓝色: 'good-collar-blue', 琥珀: 'good-collar-amber' } }, facts: ['28–45cm'], text: '下单时在备注里写名字和电话，刻在牌子背面。' },
    { name: '透气航空箱，小型犬和猫都能坐', category: '航空箱', picture: 'good-carrier', price: 168, specs: { 颜色: { 薄荷: 'good-carrier', 珊瑚: 'good-carrier-coral', 深灰: 'good-carrier-slate' } }, facts: ['48×32×30cm', '8kg以内'], text: '顶和门都能开，看医生不用把它倒出来。提前一周放在家里，它会自己进去睡。!naigai-backpack' },
    { name: '随行水杯，一按就喝', category: '水杯', picture: 'good-bottle', price: 28, was: 35, specs: { 容量: { '300ml': 28, '550ml': 34 } }, facts: ['300–550ml'], text: '没喝完的水会流回去。放包里倒着也不漏。!bianbian-mountain' },
    { name: '露营防潮垫', category: '窝垫', picture: 'good-blanket-leaf', price: 88, facts: ['90×70cm'], text: '下面防水，上面暖和。卷起来只有一个水壶大。!erha-camp-wide' },
    { name: '速干毛巾两条装', category: '洗澡', picture: 'good-towel', price: 25.9, specs: { 颜色: { 绿色: 'good-towel', 蓝色: 'good-towel-blue' } }, facts: ['60×120cm×2'], text: '一条擦脚，一条擦甩出来的水。拧一下接着用。!bianbian-bath' },
    { name: '温和香波，猫狗都能用', category: '洗澡', picture: 'good-shampoo', price: 49, specs: { 香味: { 无香: 'good-shampoo', 薄荷: 'good-shampoo-mint', 玫瑰: 'good-shampoo-rose' } }, facts: ['500ml', '三个月以上', '36个月'], text: '泡沫少，冲得快，适合没有耐心的那一位。!mantou-bath' },
    { name: '去浮毛针梳', category: '梳毛', picture: 'good-comb', price: 32, specs: { 颜色: { 薄荷: 'good-comb', 粉色: 'good-comb-rose' } }, facts: ['一键退毛'], text: '针头有圆点，不刮皮肤。按一下，毛整片掉下来，可以再做一只猫。!xueqiu-salon-happy' },
    { name: '圆头小剪刀', category: '梳毛', picture: 'good-scissors', price: 18, facts: ['长15cm'], text: '只修脚底和眼角的毛。大改造型请找美容师。' },
    { name: '软毛牙刷套装', category: '刷牙', picture: 'good-toothbrush', price: 22.8, specs: { 颜色: { 薄荷: 'good-toothbrush', 粉色: 'good-toothbrush-rose' } }, facts: ['牙刷两支，牙膏60g', '六个月以上', '24个月'], text: '鸡肉味牙膏，不用漱口。第一周先让它舔，别急着刷。' },
    { name: '户外急救包', category: '家庭药箱', picture: 'good-kit', price: 75, facts: ['23件'], text: '绷带、碘伏棉片、镊子和一张急救卡。希望它一直是新的。' },
    { name: '关节营养片', category: '家庭药箱', picture: 'good-pills', price: 99, was: 128, facts: ['120片', '五岁以上', '24个月'], text: '爬山的狗和上了年纪的猫。先问过医生，再按体重喂。' },
    { name: '车载防滑垫', category: '毯子', picture: 'good-blanket-blue', price: 115, facts: ['145×135cm'], text: '挂在前后座之间，沙子和毛留在垫子上。!erha-car' },
    { name: '训练响片哨子组', category: '狗狗玩具', picture: 'good-collar-mint', price: 13.9, facts: ['响片和哨子各一'], text: '响一声，等于说“对了”。比喊名字快半秒。' },
    { name: '耐咬弹力球', category: '狗狗玩具', picture: 'good-toys', price: 16.9, specs: { 款式: { 三件套: 'good-toys', 蓝球三件套: 'good-toys-blue' } }, clip: 'run', facts: ['直径7cm'], text: '扔得远，浮得起来，咬得住。腿短的也追得上。!duanduan-park-run' },
  ],
}
