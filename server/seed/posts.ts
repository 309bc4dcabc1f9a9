/*
 * Supplies the posts of the demo community as compact tuples, together with a few posts that
 * haven't passed review. Both lists share one row type, and the second wraps each row with its
 * review state. Author, topics and place are checked against types from other seed modules, but
 * picture names and text are plain strings, so a typing error in those goes unnoticed by the
 * compiler. The text carries small markup: e tags enclose the name of an emoji, and u tags enclose
 * the displayed name of a mentioned user, as written in the people data.
 */
import type { Name } from './names.ts'
import type { Place } from './places.ts'
import type { Topic } from './topics.ts'

/**
 * A post. `pictures` is the name of the cover picture. A number after the name adds that many pictures of the same pets. Words in 【…】 at
 * the beginning of the text are the title.
 */
export type Row = [author: Name, pictures: string, text: string, topics?: Topic | `${Topic} ${Topic}`, place?: Place]

/**
 * In a picture name, underscores join several pets and a hyphen starts the scene. A count follows
 * a space: "jimao_duanduan-park 2" means two pets and three pictures including the cover, while
 * the "-2" in "jinyu-tank-2" belongs to the name. Polls are keyed by author and picture name, as
 * in "tudou still-litter", so renaming that picture here detaches its poll. Don't take the author
 * for the pet's owner, since abu posts pictures of other people's pets. Fields go by position, so
 * a place needs something in the topics slot before it.
 */
export const posts: Row[] = [
  // Posts by linxia, the owner of the cats Buding and Tangyuan
  ['linxia', 'buding-sofa-loaf', '新沙发到家第一天，我还没坐过。<e>白眼</e>', '橘猫重量级'],
  ['linxia', 'buding_tangyuan-sunbeam 3', '下午三点，太阳正好走到地毯中间，它俩准时来上班。', '多宠家庭 猫咪日常'],
  ['linxia', 'buding-meal-happy', '【减肥第一天】医生说七公斤不能再涨了。它看着空碗，我看着它，谁都没有说话。', '橘猫重量级 空碗挑战'],
  ['linxia', 'tangyuan-tower-curled', '汤圆终于肯去最高的那层睡了，搬家第十九天。', '睡姿大赏'],
  ['linxia', 'tangyuan-rain-back', '下了一天雨，她就看了一天。', '黑猫白猫', '上海·徐汇'],
  ['linxia', 'buding-carton', '快递箱里的东西三百块，它只要箱子。', '猫咪迷惑行为'],
  ['linxia', 'buding-carpet-belly-asleep', '毫无防备，甚至有点过分。', '睡姿大赏 橘猫重量级'],
  ['linxia', 'buding_tangyuan-bed-peek 2', '早上六点的闹钟，有两个，关不掉。', '多宠家庭'],
  ['linxia', 'tangyuan-birthday 2', '汤圆两岁半啦，半岁也要过！蛋糕是鸡胸肉和南瓜，布丁负责把剩下的吃完。<e>蛋糕</e>', '毛孩子生日'],
  ['linxia', 'buding-sink', '洗手台上又长出一只猫。刷牙请排队。', '猫咪迷惑行为'],
  ['linxia', 'buding_tangyuan-newYear', '给大家拜年啦，愿家家的毛孩子都平平安安。<e>鞭炮</e>', '多宠家庭'],
  ['linxia', 'buding-blanket-asleep', '天一冷它就把自己裹成一个卷，我只配用毯子的一个角。', '睡姿大赏'],

  // Posts by achen, the owner of the border collie Shandian, whose pictures are named "bianbian-…"
  ['achen', 'bianbian-park-run 3', '今天飞盘接了二十七个，漏了一个，它郁闷到现在。', '汪星人日记', '深圳湾公园'],
  ['achen', 'bianbian-desk-loaf', '远程开会的时候，闪电在旁边比我还认真。老板问那个黑白的同事是谁。<e>偷笑</e>', '汪星人日记'],
  ['achen', 'bianbian-entrance', '我还没掏钥匙，它已经坐好了。', '汪星人日记'],
  ['achen', 'bianbian-mountain', '爬了三个小时，到顶的时候它还想再来一遍。', '带宠出行', '深圳·梧桐山'],
  ['achen', 'bianbian-play-bow', '买的益智玩具，标着“可玩三十天”。闪电用了四分钟。', '拆家现场'],
  ['achen', 'bianbian-bath', '从泥坑里捞出来的边牧，洗完少了半斤。', '洗澡大作战'],
  ['achen', 'bianbian-camp', '第一次带它过夜露营，它把每个帐篷都数了一遍，全员到齐才肯睡。', '露营', '惠州·巽寮湾'],
  ['achen', 'bianbian-puddle', '下雨天也要出门，这是合同里写好的。', '汪星人日记'],
  ['achen', 'bianbian-carpet-belly-happy', '只有挠肚子的时候，智商会暂时下线。', '睡姿大赏'],

  // Posts by xiaoman, the owner of the black cat Meiqiu
  ['xiaoman', 'meiqiu-library-loaf', '找猫小技巧：在黑色的地方找两个黄点。', '黑猫白猫'],
  ['xiaoman', 'meiqiu-balcony-back', '它每天傍晚都要来阳台坐一会儿，像在等一封信。', '猫咪日常', '杭州·滨江'],
  ['xiaoman', 'meiqiu-basket-curled', '洗干净的衣服，又要重新洗了。', '猫咪迷惑行为'],
  ['xiaoman', 'meiqiu-night-sit', '半夜下楼买东西，它非要跟着。放在猫包里转了一圈，回来就睡，像完成了任务。', '黑猫白猫'],
  ['xiaoman', 'meiqiu-studio', '终于拍到一张能看清五官的，珍藏。', '上镜瞬间 黑猫白猫'],
  ['xiaoman', 'meiqiu-clinic', '年度体检，全部正常。医生说它很乖，其实是吓傻了。<e>可怜</e>', '看病经验'],
  ['xiaoman', 'meiqiu-washer', '提醒大家：开洗衣机前一定要看一眼！！今天我看了，里面真的有猫。', '猫咪迷惑行为'],
  ['xiaoman', 'meiqiu-summer', '风扇前的位置是它的，西瓜也是它先闻。', '猫咪日常'],
  ['xiaoman', 'meiqiu-christmas', '圣诞树还剩一半装饰，另一半在床底下。', '猫咪迷惑行为'],

  // Posts by laozhou, the owner of the golden retriever Dazhuang, whose pictures are named "jimao-…"
  ['laozhou', 'jimao-park-happy 5', '早上六点半的公园，大壮和每个晨练的大爷都打了招呼。一共十四位，一位不落。', '汪星人日记', '成都·东湖公园'],
  ['laozhou', 'jimao-beach', '【第一次看海】它对着浪叫了两声，浪没理它，它就当是朋友了。', '海边', '三亚湾'],
  ['laozhou', 'jimao-car', '只要说出“上车”两个字，一秒到位。千万不能乱说。', '带宠出行'],
  ['laozhou', 'jimao-autumn 2', '银杏黄了，大壮也黄了，找狗全靠舌头。<e>憨笑</e>', '汪星人日记', '成都·电子科大'],
  ['laozhou', 'jimao-meal-happy', '每顿都像第一次吃饭。', '空碗挑战'],
  ['laozhou', 'jimao-pool', '金毛游泳不用教，教的是怎么上岸。', '汪星人日记'],
  ['laozhou', 'jimao_duanduan-park 2', '今天和<u>是诗雨呀</u> 家的短短一起遛，一个跑一步，一个跑八步。', '汪星人日记 短腿联盟'],
  ['laozhou', 'jimao-bed-asleep', '说好只上来五分钟。', '睡姿大赏'],
  ['laozhou', 'jimao-lake', '在湖边坐了半小时，它看鸭子，我看它。', '汪星人日记'],
  ['laozhou', 'jimao-snow', '成都难得下雪，大壮把整条街的雪都踩了一遍才肯回家。', '汪星人日记'],
  ['laozhou', 'jimao-studio', '五岁的大壮，鼻子已经有一点点白了。', '上镜瞬间'],

  // Posts by suyi, the owner of the ragdoll cat Naigai
  ['suyi', 'naigai-sofa-curled', '布偶猫的正确打开方式：不要打开，让它睡。', '睡姿大赏'],
  ['suyi', 'naigai-salon', '刚梳完毛，梳下来的够再做一只。', '猫咪日常'],
  ['suyi', 'naigai-sunbeam-loaf 4', '蓝眼睛在太阳底下是透明的。九张里挑五张，真的很难。', '上镜瞬间 猫咪日常'],
  ['suyi', 'naigai-train', '带奶盖坐高铁回家：提前买宠物托运，带好检疫证明，全程垫尿垫。它比我淡定。', '带宠出行'],
  ['suyi', 'naigai-bath', '洗澡前：仙女。洗澡后：一根面条。', '洗澡大作战'],
  ['suyi', 'naigai-backpack', '说去医院，自己钻进包里。说出门玩，躲到床底。到底听懂了没有？', '猫咪迷惑行为'],
  ['suyi', 'naigai-blossom', '樱花树下坐了十分钟，收到七个“可以摸摸吗”。', '带宠出行', '南京·鸡鸣寺路'],
  ['suyi', 'naigai-carpet', '一只猫的信任，就是把肚子交给你，然后咬你一口。', '睡姿大赏'],
  ['suyi', 'naigai-bed-peek', '被窝里的热水袋，会呼吸，会掉毛。', '猫咪日常'],

  // Posts by doctorxu, the owner of the clinic cat Jingzhang
  ['doctorxu', 'jingzhang-clinic-sit', '【给新手的三句话】一，先体检再打疫苗。二，精神好不好比吃多少更重要。三，别在网上自己配药。', '看病经验 疫苗驱虫'],
  ['doctorxu', 'still-vaccine', '每年都有人问：不出门的猫还要打疫苗吗？要。你的鞋底出过门。', '疫苗驱虫'],
  ['doctorxu', 'jingzhang-desk-loaf', '夜班有它陪着，病历写得快一点。', '猫咪日常'],
  ['doctorxu', 'still-danger', '今天又来了一只偷吃巧克力的小狗，还好送得及时。巧克力、葡萄、洋葱、木糖醇、百合，请放到它够不着的地方。', '看病经验'],
  ['doctorxu', 'jingzhang-tower', '警长今天处理了两起候诊区纠纷，现在下班。', '猫咪日常'],
  ['doctorxu', 'still-medicine', '喂药别混在整碗饭里，剩下一半你不知道它吃没吃到。用一小口最爱的罐头包住，先给一口没药的，再给有药的。', '看病经验'],
  ['doctorxu', 'still-weight', '在家每周称一次体重，记下来。一个月掉了百分之五以上，不用等，来医院。', '看病经验'],

  // Posts by jiangnan, the owner of the tabby cat Xiaohu
  ['jiangnan', 'xiaohu-wallTop-loaf 2', '围墙是它的办公室，瓦片是它的暖气。', '猫咪日常', '苏州·平江路'],
  ['jiangnan', 'xiaohu-rain-loaf', '雨打芭蕉，猫打呼噜。', '睡姿大赏'],
  ['jiangnan', 'xiaohu-garden', '我种的花，它看的门。', '猫咪日常'],
  ['jiangnan', 'xiaohu-library-curled', '午后读到第三页，书被征用了。', '猫咪日常'],
  ['jiangnan', 'xiaohu-night-sit', '巷口的小店还亮着，它坐在灯下，像在等打烊。', '上镜瞬间', '苏州·平江路'],
  ['jiangnan', 'xiaohu-lake', '带它去看了一次湖。它看了看水，又看了看我，意思是：可以回去了。', '带宠出行'],
  ['jiangnan', 'xiaohu-autumn', '落叶每一片都要踩过才算数。', '猫咪日常'],

  // Posts by wangyi, the owner of the dog Dahuang and the duck Gaga
  ['wangyi', 'dahuang-entrance 2', '我去菜场四十分钟，大黄就在门口坐四十分钟。九年了，天天这样。', '汪星人日记'],
  ['wangyi', 'dahuang-garden', '今年郁金香开得好，大黄功劳不小，一棵没刨。<e>鼓掌</e>', '汪星人日记', '济南·历城'],
  ['wangyi', 'gaga-bath', '嘎嘎洗澡不用人管，管的是让它出来。', '洗澡大作战'],
  ['wangyi', 'gaga-lake', '带嘎嘎去见世面，它游了两圈，又跟着大黄走回来了。', '水里和壳里'],
  ['wangyi', 'dahuang-snow', '下雪了，大黄跟小时候一样，先打三个滚。', '汪星人日记'],
  ['wangyi', 'dahuang-sunbeam', '老狗的一天：晒太阳，换个地方晒太阳。', '睡姿大赏'],
  ['wangyi', 'gaga-garden', '嘎嘎巡园，虫子请提前搬家。', '多宠家庭'],
  ['wangyi', 'dahuang-newYear', '儿子从外地回来，大黄高兴得把拖鞋送了八趟。', '汪星人日记'],
  ['wangyi', 'dahuang-meal', '今天给大黄煮了鸡肝小米粥，它把碗也舔走了，现在还没找到。', '自制鲜食 空碗挑战'],

  // Posts by kiki, the owner of the rabbit Tutu and the bichon Mantou
  ['kiki', 'tutu-sunbeam', '兔兔今天跺了三次脚，原因分别是：饭晚了，抱久了，不知道。', '兔兔生活'],
  ['kiki', 'mantou-salon', '比熊剪毛之前，先想好要圆的还是更圆的。', '汪星人日记'],
  ['kiki', 'mantou-bath', '【洗澡大作战】我湿了，浴室湿了，只有馒头是甩干的。', '洗澡大作战'],
  ['kiki', 'tutu_mantou-sofa 2', '一开始担心它们打架，现在担心它们合伙。', '多宠家庭 兔兔生活'],
  ['kiki', 'tutu-basket', '新草窝，一晚上吃掉了半个。', '兔兔生活'],
  ['kiki', 'mantou-beach', '出门时是馒头，回来时是豆沙包。', '海边', '厦门·环岛路'],
  ['kiki', 'tutu-blossom', '春天就该把兔子放在花下面。', '兔兔生活 上镜瞬间'],
  ['kiki', 'mantou-snow', '在雪地里丢过一次，靠鼻子找回来的。', '汪星人日记'],
  ['kiki', 'mantou-birthday-happy', '馒头三岁啦！许的愿望是把生日帽摘下来。', '毛孩子生日'],

  // Posts by dalong, the owner of the husky Duizhang, whose pictures are named "erha-…"
  ['dalong', 'erha-camp 4', '【一人一狗的周末】带了六瓶水、两盒罐头、一把吉他。吉他没弹成，队长一直在唱。', '露营', '昆明·滇池'],
  ['dalong', 'erha-play-bow', '出门倒个垃圾，回来家里多了一张“新”地毯。', '拆家现场'],
  ['dalong', 'erha-snow-run 2', '血统在这一刻苏醒了。', '带宠出行', '玉龙雪山脚下'],
  ['dalong', 'erha-mountain-back', '它一坐下来就开始思考狗生，思考完了去追蝴蝶。', '带宠出行', '昆明·西山'],
  ['dalong', 'erha-car', '副驾驶的意见很多，主要是嫌我开得慢。', '带宠出行'],
  ['dalong', 'erha-carton', '队长正在研究快递为什么不是给它的。', '拆家现场'],
  ['dalong', 'erha-hammock', '吊床试睡员，工资日结，一根肉干。', '露营'],
  ['dalong', 'erha-entrance', '“今天真的只是去上班。”它不信。', '汪星人日记'],
  ['dalong', 'still-travel', '带狗出行清单，按这个装就不会忘：牵引绳和备用绳、折叠水碗、平时吃的粮、毛巾、垃圾袋、疫苗本。', '带宠出行 露营'],

  // Posts by moli, the owner of the British Shorthair Lanlan
  ['moli', 'lanlan-library', '读书会第二十一期，到场两位，其中一位一直在睡。', '猫咪日常'],
  ['moli', 'lanlan-desk-loaf', '论文写到第四章，键盘归她了。', '猫咪迷惑行为'],
  ['moli', 'lanlan-rain-back', '武汉的雨季，她比天气预报准。', '猫咪日常', '武汉·东湖'],
  ['moli', 'lanlan-basket', '折耳猫有先天的骨头问题，蓝蓝每半年拍一次片。想养折耳的朋友请先了解再决定，别为了好看。', '看病经验'],
  ['moli', 'lanlan-tower', '她在上面看我扫地，每扫一下，尾巴拍一下。', '猫咪日常'],
  ['moli', 'lanlan-cafe', '常去的咖啡馆今天给她留了位子，靠窗，没有咖啡。', '带宠出行', '武汉·昙华林'],
  ['moli', 'lanlan-blanket', '降温第一天，全家只有一条毯子是热的。', '睡姿大赏'],

  // Posts by shiyu, the owner of the corgi Duanduan
  ['shiyu', 'duanduan-park-run 3', '看起来在散步，其实已经尽全力了。', '短腿联盟', '长沙·烈士公园'],
  ['shiyu', 'duanduan-beach', '海水到我脚踝，到她胸口。', '海边 短腿联盟'],
  ['shiyu', 'duanduan-carpet-belly-happy', '四条腿加起来没有我一条长，但是肚皮第一名。', '短腿联盟'],
  ['shiyu', 'duanduan-autumn', '走在落叶里，只露出两只耳朵。', '短腿联盟'],
  ['shiyu', 'duanduan-cafe', '店员说本店欢迎柯基，因为它打不翻桌上的杯子。<e>偷笑</e>', '带宠出行', '长沙·五一广场'],
  ['shiyu', 'duanduan-entrance', '每次出门前三十秒，她的屁股摇得像要起飞。', '汪星人日记'],
  ['shiyu', 'duanduan-birthday 3', '【短短生日快乐】两年前那个只会尿在拖鞋上的小东西，现在只偶尔尿在拖鞋上。', '毛孩子生日'],
  ['shiyu', 'duanduan-meal', '柯基每天的口粮一定要称，腰粗了脊椎受不了。短短现在每天一百四十克，眼神很哀怨。', '短腿联盟 空碗挑战'],
  ['shiyu', 'duanduan-garden', '花比狗高，狗比花香。', '汪星人日记'],

  // Posts by haozi, the owner of the hamsters Huasheng and Zhima
  ['haozi', 'huasheng-nest 2', '打扫窝的时候清出来六十一颗瓜子，清完它又一颗一颗搬回去。', '仓鼠囤粮记'],
  ['haozi', 'zhima-nest', '芝麻昨晚跑了五公里，计步器说的。我昨天走了八百步。', '仓鼠囤粮记'],
  ['haozi', 'huasheng-carton', '纸巾盒别墅，拎包入住。', '仓鼠囤粮记'],
  ['haozi', 'zhima-studio', '腮帮子塞满以后请不要和它说话。', '仓鼠囤粮记 上镜瞬间'],
  ['haozi', 'huasheng-meal', '再说一次：仓鼠一定要分笼养。再可爱也别放一起，会打架的。', '仓鼠囤粮记'],
  ['haozi', 'huasheng-basket', '它钻进毛线篮里睡着了，我一下午没敢动针。', '睡姿大赏'],
  ['haozi', 'zhima-birthday', '一岁大寿，蛋糕是一颗蓝莓。', '毛孩子生日 仓鼠囤粮记'],

  // Posts by chenma, the owner of the poodle Juanjuan
  ['chenma', 'still-fresh', '【一周鲜食】鸡胸肉两斤、鸡肝三两、南瓜胡萝卜西兰花各一小碗，蒸熟切碎分装冷冻，每天回温一份。没有放盐。', '自制鲜食'],
  ['chenma', 'juanjuan-meal-happy 2', '卷卷对今天的牛肉南瓜饭打九分，扣一分是因为没有第二碗。', '自制鲜食 空碗挑战'],
  ['chenma', 'juanjuan-sofa', '忙完厨房，它已经把遥控器坐暖和了。', '汪星人日记'],
  ['chenma', 'juanjuan-salon', '剪完毛出来，它照了很久的镜子。', '汪星人日记'],
  ['chenma', 'juanjuan-park', '泰迪也要多跑跑，心脏好，脾气也好。', '汪星人日记', '广州·流花湖'],
  ['chenma', 'still-kibble', '很多人问鲜食能不能完全代替狗粮。如果没有营养师配过，建议一半一半，钙和维生素不是肉能补的。', '自制鲜食'],
  ['chenma', 'juanjuan-blanket', '九年了，它还是每天等我关灯才肯闭眼。', '睡姿大赏'],
  ['chenma', 'juanjuan-newYear', '年夜饭有它一份：白灼虾仁两只，不蘸酱油。', '自制鲜食'],

  // Posts by nana, the owner of the calico cat Huahua
  ['nana', 'huahua-tower-loaf', '三花的眼神：你可以看，不可以摸。', '猫咪日常'],
  ['nana', 'huahua-rain', '重庆的雾散不开，花花也不想起床。', '猫咪日常', '重庆·渝中'],
  ['nana', 'huahua-wallTop 2', '老小区的围墙，花花的T台。', '上镜瞬间'],
  ['nana', 'huahua-sink', '说好的猫怕水呢？', '猫咪迷惑行为'],
  ['nana', 'huahua-play-bow', '逗猫棒已阵亡三根，本月预算超支。', '猫咪日常'],
  ['nana', 'huahua-balcony', '一起看过的晚霞，她每次都看到一半就舔毛。', '猫咪日常', '重庆·南滨路'],
  ['nana', 'huahua-backpack', '背着猫爬坡上坎，买菜都比别人多练一节课。', '带宠出行'],
  ['nana', 'huahua-studio', '给花花拍的证件照，她说修图过度。', '上镜瞬间'],

  // Posts by fangfang, the owner of the beagle Bige
  ['fangfang', 'bige-park-sit', '【先学会等】出门前让它坐三秒再开门。一周之后，你会发现牵引绳突然变松了。', '训犬笔记'],
  ['fangfang', 'still-walking', '牵引绳一米五最好用，伸缩绳不适合新手。狗往前冲的时候，你停下来就行，别往回拽。', '训犬笔记'],
  ['fangfang', 'bige-play', '比格也能教好，就是零食要准备三倍。', '训犬笔记'],
  ['fangfang', 'bige-entrance', '分离焦虑不是它不乖，是它害怕。从离开十秒开始练，回来的时候别太激动。', '训犬笔记'],
  ['fangfang', 'bige-meal-sit', '护食的狗不要去抢碗。每次路过，往碗里添一块更好吃的，它就会盼着你过来。', '训犬笔记'],
  ['fangfang', 'bige_chaiqi-park', '今天的课堂：学会从别的狗旁边走过去。七七合格，比格去闻了人家三次，补考。', '训犬笔记', '天津·水上公园'],
  ['fangfang', 'bige-sofa', '老师也有下班的时候，比格也有上沙发的时候。', '汪星人日记'],

  // Posts by qiqi, the owner of the shiba Qiqi, whose pictures are named "chaiqi-…"
  ['qiqi', 'chaiqi-beach 3', '七七在沙滩上跑了两公里，然后原地坐下，表示需要交通工具。', '海边', '大连·星海湾'],
  ['qiqi', 'chaiqi-night', '离家还有一百米，她坐下了。这一百米我们走了二十分钟。', '汪星人日记'],
  ['qiqi', 'chaiqi-snow', '初雪。七七第一次见雪是小时候，现在还是那个表情。', '汪星人日记', '大连·老虎滩'],
  ['qiqi', 'chaiqi-sofa-asleep', '生气了，因为我先吃了早饭。', '汪星人日记'],
  ['qiqi', 'chaiqi-cafe 2', '在咖啡馆门口营业一下午，老板给她发了一块饼干。', '带宠出行', '大连·东关街'],
  ['qiqi', 'chaiqi-bath', '柴犬洗澡的声音，邻居来敲过门。', '洗澡大作战'],
  ['qiqi', 'chaiqi-train', '第一次带她坐火车，她对窗外的每一头牛都很有意见。', '带宠出行'],
  ['qiqi', 'chaiqi-autumn-happy', '和秋天一个颜色。', '上镜瞬间'],
  ['qiqi', 'chaiqi-festival', '灯会人多，她只盯着卖烤肠的那一盏。', '带宠出行'],

  // Posts by xueqiu, the owner of the samoyed Xueqiu
  ['xueqiu', 'xueqiu-snow-happy 2', '找到狗了吗？', '微笑天使', '长春·净月潭'],
  ['xueqiu', 'xueqiu-salon-happy', '吹毛两小时，体积翻一倍。', '洗澡大作战 微笑天使'],
  ['xueqiu', 'xueqiu-park', '小朋友问能不能骑，它听完坐下了。', '微笑天使'],
  ['xueqiu', 'xueqiu-summer', '萨摩耶的夏天：空调二十四度，地板归它，我归它。', '汪星人日记'],
  ['xueqiu', 'xueqiu-bed-peek', '白色的床单看不出毛，这是我最聪明的一次购物。', '微笑天使'],
  ['xueqiu', 'xueqiu-sofa', '客人来家里之前：请穿浅色衣服。', '微笑天使'],
  ['xueqiu', 'xueqiu-puddle', '我看见了水坑，它也看见了。我没有它快。', '洗澡大作战'],
  ['xueqiu', 'xueqiu-studio-happy', '每次心情不好，就把这张翻出来看。', '微笑天使 上镜瞬间'],

  // Posts by changchang, the owner of the dachshund Changchang
  ['changchang', 'changchang-sofa-loaf', '一张沙发刚好放下一只腊肠，我坐地上。', '短腿联盟'],
  ['changchang', 'changchang-park', '前面先到家，后面五秒后到。', '短腿联盟', '西安·城墙根'],
  ['changchang', 'changchang-blanket-asleep', '寿司一份，请慢用。', '睡姿大赏'],
  ['changchang', 'changchang-meal', '腊肠不能胖，不能跳沙发，不能爬楼梯。能做的事只剩下吃，还不让多吃。', '短腿联盟'],
  ['changchang', 'changchang-clinic', '腰有点疼，来拍个片。医生说休息两周不许跑跳，已经在家垫满了地毯。', '看病经验'],
  ['changchang', 'changchang-night', '城墙下的灯亮了，影子比狗长三倍。', '短腿联盟', '西安·永宁门'],
  ['changchang', 'changchang-carton', '箱子短了，还得再拼一个。', '短腿联盟'],

  // Posts by niuniu, the owner of the French bulldog Niuniu
  ['niuniu', 'niuniu-sofa-curled', '录到的呼噜声分贝：六十二。', '睡姿大赏'],
  ['niuniu', 'niuniu-summer', '短鼻子的狗特别怕热。超过二十八度我们只在清晨和晚上出门，水随身带。', '汪星人日记'],
  ['niuniu', 'niuniu-balcony', '和牛牛一起等风来。', '汪星人日记'],
  ['niuniu', 'niuniu-birthday', '四岁了，还是学不会用鼻子以外的部位吃蛋糕。', '毛孩子生日'],
  ['niuniu', 'niuniu-park-stand', '走三步，喘两口，看一眼有没有人夸它。', '汪星人日记', '宁波·月湖'],
  ['niuniu', 'niuniu-backpack', '十二公斤的背包，里面只有一只狗。', '带宠出行'],
  ['niuniu', 'niuniu-bed', '枕头分它一半，被子全归它。', '睡姿大赏'],

  // Posts by banban, the owner of the rescued dog Banban
  ['banban', 'banban-sofa 2', '【领养一年半】刚来的时候她只敢睡在门边。今天她第一次自己跳上了沙发。', '领养代替购买'],
  ['banban', 'banban-park-happy', '以前听见关车门的声音会发抖，现在会跑过去看是谁来了。', '领养代替购买', '合肥·天鹅湖'],
  ['banban', 'banban-entrance', '她总怕我不回来。斑斑，我只是去拿快递。', '汪星人日记'],
  ['banban', 'banban-blossom', '她的第一个春天。', '领养代替购买'],
  ['banban', 'banban-meal', '流浪过的狗都吃得很快，用了慢食碗以后好多了，推荐给大家。', '领养代替购买 空碗挑战'],
  ['banban', 'banban-hammock', '现在她会在任何地方睡着，这大概就是安全感。', '睡姿大赏'],
  ['banban', 'banban_banban-studio', '左边是刚接回来那天，右边是现在。', '领养代替购买'],

  // Posts by boluo, the owner of the cat Boluo
  ['boluo', 'boluo-beach', '海边的猫不怕水，只怕浪花突然变大。', '海边', '海口·假日海滩'],
  ['boluo', 'boluo-balcony-curled', '台风过去了，菠萝把这三天没晒的太阳一次晒完。', '猫咪日常'],
  ['boluo', 'boluo-meal', '住在海边，对鱼没有兴趣，只爱吃鸡。', '空碗挑战'],
  ['boluo', 'boluo-hammock', '两棵椰子树，一张吊床，没有我的位置。', '睡姿大赏'],
  ['boluo', 'boluo-summer', '一年有九个月在过夏天。', '猫咪日常'],
  ['boluo', 'boluo-play', '半夜三点的运动会，冠军：菠萝。观众：我，被迫。', '猫咪迷惑行为'],

  // Posts by doudou, the owner of the American Shorthair Doudou
  ['doudou', 'doudou-meal-happy', '【空碗挑战】二十六秒，刷新个人纪录。', '空碗挑战'],
  ['doudou', 'doudou-tower', '给他买的爬架他不爬，给他买的箱子他也不进，他喜欢我的椅子。今天例外。', '猫咪日常'],
  ['doudou', 'doudou-desk', '视频会议里只有他一个人没开静音。', '猫咪迷惑行为'],
  ['doudou', 'doudou-carton', '搬家第一件事：给猫留一个空箱子。', '猫咪日常'],
  ['doudou', 'doudou-clinic', '拔了两颗牙，今天开始认真给他刷牙。猫也会牙疼，只是不说。', '看病经验'],
  ['doudou', 'doudou-sunbeam', '周末的太阳晒在虎斑纹上，像一块刚出炉的面包。', '睡姿大赏'],
  ['doudou', 'doudou-sofa', '他一定要坐在中间，左边不行，右边也不行。', '猫咪日常'],
  ['doudou', 'doudou-christmas', '礼物拆完了，不是我拆的。', '猫咪迷惑行为'],

  // Posts by mianhua, the owner of the long-haired cat Mianhuatang, whose pictures are named "mianhua-…"
  ['mianhua', 'mianhua-snow', '哈尔滨的猫出门三十秒，足够发一条朋友圈。', '猫咪日常', '哈尔滨·中央大街'],
  ['mianhua', 'mianhua-rain-back', '窗外零下二十度，窗台有暖气，她哪也不去。', '猫咪日常'],
  ['mianhua', 'mianhua-salon', '长毛猫打结别用剪刀硬剪，很容易剪到皮。先用手撕开，再用排梳从毛尖往里梳。', '猫咪日常'],
  ['mianhua', 'mianhua-blanket', '谁还分得清哪个是猫哪个是被子。', '睡姿大赏'],
  ['mianhua', 'mianhua-bed', '我的体温三十六度五，她的三十八度五，所以冬天她说了算。', '睡姿大赏'],
  ['mianhua', 'mianhua-birthday', '三岁生日，收到一把新梳子，她不是很满意。', '毛孩子生日'],
  ['mianhua', 'mianhua-studio', '自带柔光。', '上镜瞬间'],

  // Posts by xuegao, the owner of the Siamese cat Xuegao
  ['xuegao', 'xuegao-entrance', '从电梯口就能听见他在骂我。', '猫咪日常'],
  ['xuegao', 'xuegao-sunbeam', '医生说暹罗猫天冷会变黑。这颜色，今年冬天不暖和。', '猫咪日常'],
  ['xuegao', 'xuegao-sink', '每天晚上准时来监督我洗脸，提出意见，自己不洗。', '猫咪迷惑行为'],
  ['xuegao', 'xuegao-tower-sit', '站得高，骂得远。', '猫咪日常'],
  ['xuegao', 'xuegao-backpack', '第一次用太空包，全程发表演讲，公交车司机都笑了。', '带宠出行', '南昌·八一广场'],
  ['xuegao', 'xuegao-play', '暹罗真的很需要陪玩，每天两次，每次十五分钟，不然他就自己找事做。', '猫咪日常'],
  ['xuegao', 'xuegao-bath', '洗完澡他三天没有跟我说话，这是他最安静的三天。', '洗澡大作战'],

  // Posts by the owners of the rabbits Kele and Huihui
  ['kele', 'kele-sunbeam', '耳朵太长，喝水要先摆好。', '兔兔生活'],
  ['kele', 'kele-meal', '香菜放在最上面，他会先吃掉香菜，再假装没看见草。', '兔兔生活'],
  ['kele', 'kele-basket', '换毛季，一天能收集半只兔子。', '兔兔生活'],
  ['kele', 'kele-mountain', '桂林的山和可乐的背影，一样圆。', '带宠出行', '桂林·遇龙河'],
  ['kele', 'kele-clinic', '兔子半天不吃东西就要马上去医院，别等第二天。可乐这次肠胃停滞，幸好来得早。', '看病经验 兔兔生活'],
  ['kele', 'kele-studio', '垂耳兔没有不开心，只是耳朵没电了。', '上镜瞬间'],
  ['huihui', 'huihui-garden', '草原的兔子看见草坪，站着就开始吃。', '兔兔生活', '呼和浩特·敕勒川'],
  ['huihui', 'huihui-play', '跳起来扭一下再落地，这叫兔子舞，说明她很开心。', '兔兔生活'],
  ['huihui', 'huihui-carton', '把箱子咬出了一扇窗，采光很好。', '拆家现场'],
  ['huihui', 'still-hay', '兔子的主食是草不是兔粮，更不是胡萝卜。草要占到八成，牙和肠胃都靠它。', '兔兔生活'],
  ['huihui', 'huihui-snow', '小时候是灰色，雪地里也是灰色，找兔难度零。', '兔兔生活'],
  ['huihui', 'huihui-bed', '说好只在客厅活动，现在连枕头都有她的牙印。', '兔兔生活'],

  // Posts about a guinea pig and a hedgehog
  ['bobo', 'bobo-meal', '冰箱门一响，全楼都知道我家养了豚鼠。', '仓鼠囤粮记'],
  ['bobo', 'bobo-nest', '波波今天吃了八顿草，其中两顿是趴着吃的。', '仓鼠囤粮记'],
  ['bobo', 'bobo-sunbeam', '豚鼠自己不能合成维生素C，每天一小片彩椒就够了，比吃药片强。', '看病经验'],
  ['bobo', 'bobo-basket', '害羞的时候会把头藏起来，以为别人看不见它的屁股。', '睡姿大赏'],
  ['bobo', 'bobo-studio', '请给这位先生一个合适的相框。', '上镜瞬间'],
  ['liulian', 'liulian-nest', '昨天还是一个球，今天肯露出鼻子了。养刺猬就是等。', '仓鼠囤粮记'],
  ['liulian', 'liulian-bath', '刺猬洗脚水五分钟，水深到肚皮，水温三十五度，牙刷轻轻刷背。', '洗澡大作战'],
  ['liulian', 'liulian-carton', '榴莲开箱。', '上镜瞬间'],
  ['liulian', 'liulian-desk', '夜猫子和夜刺猬的默契。', '睡姿大赏'],
  ['liulian', 'liulian-autumn', '落叶堆里请小心，有一片会动。', '上镜瞬间', '佛山·千灯湖'],

  // Posts about birds
  ['douya', 'douya-perch 1', '【豆芽的第四句话】学会了“上班去”，每天早上六点准时对我说。', '鸟鸟会说话'],
  ['douya', 'douya_lantian-perch', '它说，她听，从早到晚。', '鸟鸟会说话 多宠家庭'],
  ['douya', 'lantian-perch', '蓝天换完羽毛了，像一小块天空。', '鸟鸟会说话'],
  ['douya', 'lantian-studio', '嘴上还有早饭。', '上镜瞬间'],
  ['douya', 'douya-perch-2', '开窗之前先数鸟，开窗之后再数一遍。纱窗一定要检查。', '鸟鸟会说话'],
  ['yangyang', 'xiaotaiyang-perch', '半首生日歌循环了一早上，后半首她说不会。', '鸟鸟会说话'],
  ['yangyang', 'xiaotaiyang-studio', '问我用的什么腮红，天生的。', '上镜瞬间 鸟鸟会说话'],
  ['yangyang', 'xiaotaiyang-perch-2', '玄凤怕黑，晚上留一盏小夜灯，就不会半夜乱飞撞伤自己。', '鸟鸟会说话'],
  ['yangyang', 'xiaotaiyang_lantian-perch', '和<u>豆芽说你好</u> 家的蓝天见面了，两位女士一句话没说，互相看了一下午。', '鸟鸟会说话'],

  // Posts about a turtle and goldfish
  ['manman', 'manman-sunbeam', '晒背时间，请勿催促。', '水里和壳里'],
  ['manman', 'manman-balcony', '从阳台这头到那头，用了一部电影的时间。', '水里和壳里', '宜昌·滨江公园'],
  ['manman', 'manman-garden', '九年前它只有硬币那么大。', '水里和壳里'],
  ['manman', 'manman-carton', '冬眠箱准备好了：椰土二十厘米，温度稳定在十度以下。晚安，慢慢，春天见。', '水里和壳里'],
  ['manman', 'manman-lake', '请不要把巴西龟放生到湖里。也请不要把我的慢慢认成巴西龟。', '水里和壳里'],
  ['yugang', 'jinyu-tank 1', '换水三分之一，等它们重新认识这个世界。', '水里和壳里'],
  ['yugang', 'jinyu-tank-2', '新手养鱼死得快，多半不是鱼的问题，是水没养够。开缸先空养两周，别急。', '水里和壳里'],
  ['yugang', 'jinyu_jinyu-tank', '添了一位新成员，追了一晚上，天亮就一起吃早饭了。', '水里和壳里 多宠家庭'],
  ['yugang', 'jinyu-tank-wide', '看鱼十分钟，血压降五点。', '水里和壳里'],

  // Posts by helper, the account of the app's operator
  ['helper', 'banban_buding-park', '【本周话题】晒出你家毛孩子最想去的地方，带上话题 带宠出行，点赞前十名送主题周边。', '带宠出行'],
  ['helper', 'chaiqi_buding-birthday', '十二月生日的毛孩子请举爪！在评论里留下名字，小助手给大家画一张合影。<e>彩带</e>', '毛孩子生日'],
  ['helper', 'still-diary', '宠物日记怎么写才不会断？每天只记一件事，写一句就算数。', '毛孩子生日'],

  // Posts by abu, who takes photos of other people's pets
  ['abu', 'jimao-garden-happy', '蹲下来拍，金毛会亲镜头，所以请带三块镜头布。感谢<u>老周遛狗记</u> 和大壮。', '上镜瞬间'],
  ['abu', 'meiqiu-lake', '拍黑猫的诀窍：找一面浅色的墙或者水面，曝光加一档，对焦在眼睛上。', '上镜瞬间 黑猫白猫', '大理·洱海'],
  ['abu', 'duanduan-blossom-happy', '花瓣落在鼻子上的那一秒，她打了一个喷嚏。', '上镜瞬间', '大理·无量山'],
  ['abu', 'naigai-garden', '奶盖是我拍过最安静的模特，全程只动了一次耳朵。', '上镜瞬间'],
  ['abu', 'erha-beach', '一百二十张，清楚的只有这一张。', '上镜瞬间 海边'],
  ['abu', 'huahua-autumn', '猫和落叶都不听指挥，那就等。', '上镜瞬间'],
  ['abu', 'chaiqi_bianbian-mountain', '两位主角，一条山路，一个跟不上的摄影师。', '上镜瞬间 带宠出行', '大理·苍山'],
  ['abu', 'xueqiu-lake-happy', '清晨的光最软，狗也最有精神，所以请大家早起。', '上镜瞬间'],
  ['abu', 'tutu-garden', '用零食袋的声音可以换到两秒钟的竖耳朵。', '上镜瞬间 兔兔生活'],
  ['abu', 'buding-wallTop', '它从墙头看下来，像是我闯进了它的画面。', '上镜瞬间'],
  ['abu', 'banban-camp', '篝火边的斑斑，眼睛里有两颗小小的火。', '上镜瞬间 露营'],
  ['abu', 'mantou_xueqiu-snow', '快门速度五百分之一，才能让它们停下来。', '上镜瞬间'],

  // Posts by shelter, an animal shelter
  ['shelter', 'sanmao-basket', '【等家】三毛，一岁半，已绝育，已免疫。会用头顶你的手，喜欢安静的家庭。<e>爱心</e>', '领养代替购买', '上海·闵行'],
  ['shelter', 'laifu-park-happy', '【等家】来福，两岁，二十斤，会坐会握手，亲人也亲狗。它已经在站里过了两个生日。', '领养代替购买', '上海·闵行'],
  ['shelter', 'xiaohei-sofa', '小黑回家啦！原来它不是不爱笑，是以前没有沙发。', '领养代替购买'],
  ['shelter', 'niunai-clinic', '牛奶的腿接好了，再休息六周就能跑。谢谢<u>许医生聊宠物</u> 连夜做的手术。', '领养代替购买 看病经验'],
  ['shelter', 'still-arrival', '【接它回家之前】准备好这几样：粮、水碗、猫砂盆、一个能躲起来的窝，再加一个不着急的你。前三天别抱，让它自己来。', '领养代替购买'],
  ['shelter', 'sanmao_niunai-tower 2', '两个小朋友感情很好，希望能一起被接走。', '领养代替购买 多宠家庭'],
  ['shelter', 'laifu-bath', '本周末洗狗志愿者还差四位，包午饭，包一身泡泡。', '洗澡大作战 领养代替购买', '上海·闵行'],
  ['shelter', 'sanmao-snow', '降温了，停车的朋友发动前请敲一敲引擎盖，里面可能有一只取暖的猫。', '领养代替购买'],
  ['shelter', 'banban-studio', '回访：斑斑现在十四公斤，会自己上沙发。<u>斑斑和我</u> 谢谢你。', '领养代替购买'],
  ['shelter', 'still-newborn', '捡到没睁眼的小奶猫，先保温再喂奶。用热水瓶裹毛巾，不要喂牛奶，去买宠物奶粉。妈妈可能就在附近，先远远看两个小时。', '领养代替购买 看病经验'],

  // Posts by yueliang, who looks after stray cats
  ['yueliang', 'sanmao-wallTop-sit', '小区一号猫，每天下午五点在这里开会。', '猫咪日常', '兰州·黄河边'],
  ['yueliang', 'niunai-night', '冬天的水碗半夜会冻上，放一点白糖不如换成厚一点的泡沫盒。', '领养代替购买'],
  ['yueliang', 'heitang-night-sit', '黑猫最难送出去，可是它每天都第一个来接我。', '黑猫白猫'],
  ['yueliang', 'niunai-garden-happy', '第九只绝育完成，耳朵剪了一个小角，是它的毕业证。', '领养代替购买'],
  ['yueliang', 'sanmao-puddle', '下雨了，给它们搭的小棚子派上了用场。', '猫咪日常'],
  ['yueliang', 'sanmao_heitang-autumn', '六号和一号终于不打架了，原来是为了同一片太阳。', '猫咪日常'],

  // Posts by people without pets, and by beginners
  ['ningmeng', 'buding_tangyuan-sofa', '借<u>林夏</u> 家的猫吸了一个下午，回家觉得房间好空。', '猫咪日常'],
  ['ningmeng', 'naigai-cafe', '猫咖办了年卡，店员说我比猫来得早。', '猫咪日常', '上海·静安'],
  ['nanfeng', 'mantou-cafe-happy', '在路边被一只比熊选中，蹲了十分钟，差点误了火车。', '汪星人日记', '珠海·情侣路'],
  ['nanfeng', 'tutu-sofa', '朋友出差，兔子托我照顾三天。第一天，它跺脚。第二天，它还跺脚。第三天，它不想走了。', '兔兔生活'],
  ['tudou', 'still-toys', '接小狗回家倒计时三天，玩具是不是买多了？', '汪星人日记'],
  ['tudou', 'laifu-carton', '【它到家了】叫来福，从救助站接的。它在箱子里睡着了，我在地板上坐了两个小时，不敢动。', '领养代替购买'],
  ['tudou', 'laifu-blanket-asleep', '第一晚，它哼哼了一会儿，我把手伸过去，它就睡了。', '领养代替购买'],
  ['tudou', 'still-litter', '请问猫砂到底选哪种？豆腐的、膨润土的、混合的，看得眼都花了。', '猫咪日常'],
  ['tudou', 'laifu-park-run', '来福学会的第一件事是坐下，我学会的第一件事是早起。', '训犬笔记', '沈阳·南湖公园'],

  // More everyday posts by different users
  ['linxia', 'buding-washer', '洗衣机停了，他还坐在里面等下一场。', '猫咪迷惑行为'],
  ['achen', 'bianbian-train', '带闪电回老家，一路上它把每一站都看清楚了。', '带宠出行'],
  ['xiaoman', 'meiqiu-backpack-happy', '新猫包到了，煤球自己走进去试坐，五星好评。', '带宠出行'],
  ['suyi', 'naigai-library', '他把我最喜欢的那本当枕头，我只好换一本看。', '猫咪日常'],
  ['doctorxu', 'jingzhang-entrance', '诊所八点开门，警长七点五十已经就位。', '猫咪日常'],
  ['jiangnan', 'xiaohu-snow', '江南的雪存不住，小虎踩出的梅花倒是留了一上午。', '上镜瞬间'],
  ['moli', 'lanlan-sunbeam', '蓝猫晒透了，是暖灰色。', '睡姿大赏'],
  ['shiyu', 'duanduan-pool', '柯基游泳全靠屁股的浮力。', '短腿联盟'],
  ['nana', 'huahua-meal', '她吃饭要有人陪，吃两口，抬头看看你还在不在。', '空碗挑战'],
  ['fangfang', 'bige-carton', '气味游戏：三个纸箱，一个里面有肉干。玩十分钟，比跑一小时还累。', '训犬笔记'],
  ['changchang', 'changchang-beach', '在沙滩上留下了一条长长的、不知道是什么动物的痕迹。', '海边'],
  ['niuniu', 'niuniu-blanket-asleep', '盖好被子的牛牛，是一块会打呼的面包。', '睡姿大赏'],
  ['boluo', 'boluo-night', '夜市收摊了，菠萝还在等最后一家烤鸡。', '猫咪日常'],
  ['doudou', 'doudou-birthday', '四岁的豆豆，愿望是每天都有罐头。这个可以实现。', '毛孩子生日'],
  ['xuegao', 'xuegao-desk', '我写周报，他写差评。', '猫咪迷惑行为'],
  ['kele', 'kele-entrance', '今天第一次自己走到门口接我，用蹦的。', '兔兔生活'],
  ['yangyang', 'xiaotaiyang-birthday', '生日歌终于学会了后半首，就在生日这天。', '毛孩子生日 鸟鸟会说话'],
  ['banban', 'banban-autumn-happy', '去年秋天她不敢踩落叶，今年她追着跑。', '领养代替购买'],
  ['qiqi', 'chaiqi-lake', '绕湖一圈六公里，七七走了一公里，剩下五公里我走的。', '汪星人日记'],
  ['xueqiu', 'xueqiu-car', '加油站的小哥说，副驾这位笑得比我甜。', '微笑天使'],
]

/** Posts that only their authors see in lists. The states are "2" (under review), "3" (under a second review) and "0" (rejected). */
export const unpassed: [state: '0' | '2' | '3', row: Row][] = [
  ['2', ['linxia', 'tangyuan-balcony', '刚拍的，晚霞和汤圆。', '黑猫白猫']],
  ['2', ['laozhou', 'jimao-hammock', '大壮说，吊床很结实。', '汪星人日记']],
  ['3', ['dalong', 'erha-pool', '泳池惊现拆迁队，请大家保护好自己的拖鞋。', '拆家现场']],
  ['0', ['tudou', 'still-grooming', '转让全新美容工具一套，加我详聊。']],
]
