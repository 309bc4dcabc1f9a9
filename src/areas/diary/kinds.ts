import type { Component } from 'vue'
import AnalGlandsIcon from '~icons/ph/drop-half-bottom-duotone'
import BatheIcon from '~icons/ph/bathtub-duotone'
import MilestoneIcon from '~icons/ph/calendar-heart-duotone'
import DietIcon from '~icons/ph/bowl-food-duotone'
import EarIcon from '~icons/ph/ear-duotone'
import VermifugeIcon from '~icons/ph/bug-beetle-duotone'
import HairIcon from '~icons/ph/hair-dryer-duotone'
import TinIcon from '~icons/ph/jar-label-duotone'
import NoteIcon from '~icons/ph/note-pencil-duotone'
import MedicineIcon from '~icons/ph/pill-duotone'
import WeightIcon from '~icons/ph/scales-duotone'
import NailIcon from '~icons/ph/scissors-duotone'
import DisinfectIcon from '~icons/ph/spray-bottle-duotone'
import VaccineIcon from '~icons/ph/syringe-duotone'
import AbnormityIcon from '~icons/ph/thermometer-duotone'
import ExcretionIcon from '~icons/ph/toilet-paper-duotone'
import TeethIcon from '~icons/ph/tooth-duotone'
import UtensilIcon from '~icons/ph/broom-duotone'
import type { Category } from '@/api/diary'

/** A row of a form that opens a list of options. */
export interface Choice {
  /** The field of the record that stores the chosen text: `title` is the heading, and `subTitle` is the text beside it. */
  field: 'title' | 'subTitle'
  label: string
  hint: string
  /** The message if the user saves without a choice. */
  problem: string
  /** The options, or a function that returns the options for the text of the first row, such as the vaccines of one kind. */
  names: readonly string[] | ((before: string) => readonly string[])
  /** The position of the option "自定义", with which the user types their own text. */
  own?: 'first' | 'last'
  ownLabel?: string
  /** Set if the chosen text can be the same as the record's `tag`. Without this flag, a text that equals `tag` means that nothing was chosen. */
  canBeTag?: boolean
}

export interface Kind {
  type: Category
  tag: string
  /** The file name of the form for this kind of record, in `petSub/diary/`. */
  route: string
  icon: Component
  placeholder: string
  choices?: readonly Choice[]
  hasWeight?: boolean
}

interface Timeline {
  type: Category
  route: string
  emptyText: string
}

/** The four categories of the diary. Each has its own page. */
export const timelines: readonly Timeline[] = [
  { type: '清洁', route: 'petSub/diary/cleanList', emptyText: '今天的我也干干净净' },
  { type: '养育', route: 'petSub/diary/fosterList', emptyText: '让我看看我是怎么变圆的' },
  { type: '随手记', route: 'petSub/diary/noteList', emptyText: '随手记下每个可爱瞬间' },
  { type: '大事记', route: 'petSub/diary/significantList', emptyText: '每一件大事,我都陪你一起呀' },
]

const vaccines = new Map([
  ['狂犬疫苗', ['狂犬灭活疫苗', '狂犬联合疫苗']],
  ['猫三联疫苗', ['猫三联灭活疫苗']],
])
const products = ['犬猫通用滴剂', '猫用滴剂', '犬用滴剂', '犬猫通用药片', '猫用药片', '犬用药片', '喷剂', '驱虫项圈']

/** All kinds of diary records, in the order of the menu. The forms, filters and menus are built from this list. */
export const kinds: readonly Kind[] = [
  { type: '清洁', tag: '剪指甲', route: 'nail', icon: NailIcon, placeholder: '不要给我剪指甲，我要抓烂你的沙发。' },
  { type: '清洁', tag: '洗耳朵', route: 'ear', icon: EarIcon, placeholder: '耳朵好痒，还不快给我掏耳朵。' },
  { type: '清洁', tag: '刷牙', route: 'teeth', icon: TeethIcon, placeholder: '快给我刷牙，不然我要牙结石了!' },
  {
    type: '清洁', tag: '清洁用具', route: 'utensil', icon: UtensilIcon,
    placeholder: '再不给我换猫砂我就尿你床上了啊，猫砂盆也好久没洗了，不洗给我换个新的也行。',
    choices: [{ field: 'title', label: '清洁用具', hint: '选择清洁用具', problem: '请选择清洁用具', names: ['换猫砂', '洗猫砂盆', '洗食盆', '洗水盆', '饮水机换滤芯'], own: 'first' }],
  },
  { type: '清洁', tag: '洗澡', route: 'bathe', icon: BatheIcon, placeholder: '我不想洗澡，我已经把自己舔的干干净净啦!' },
  {
    type: '清洁', tag: '毛发护理', route: 'hair', icon: HairIcon,
    placeholder: '打结啦打结啦，快给我梳毛吧~ jiojio上的毛也要定期帮我剃一下的!',
    choices: [{ field: 'title', label: '护理类型', hint: '选择护理类型', problem: '请选择护理类型', names: ['梳毛', '剃毛'], own: 'first' }],
  },
  { type: '清洁', tag: '挤肛门腺', route: 'analglands', icon: AnalGlandsIcon, placeholder: '健康的猫咪不需要挤肛门门腺啦。如果堵塞或发炎,请在医生的建议下操作哦。' },
  { type: '清洁', tag: '消毒', route: 'disinfect', icon: DisinfectIcon, placeholder: '消灭细菌!消灭寄生虫!消毒消毒!' },

  { type: '养育', tag: '吃喝', route: 'diet', icon: DietIcon, placeholder: '可以记录小猫咪的饮水情况,如:\n猫粮：40g\n水： 60ml\n鸡胸肉：40g\n益生菌：2勺' },
  { type: '养育', tag: '尿便', route: 'excretion', icon: ExcretionIcon, placeholder: '可以记录小猫咪排泄时的感受,\n与往常不同的情况等。' },
  { type: '养育', tag: '体重', route: 'weight', icon: WeightIcon, placeholder: '我没胖，我不想上秤......', hasWeight: true },
  { type: '养育', tag: '开罐头', route: 'tin', icon: TinIcon, placeholder: '铲屎的，我要吃罐头!' },
  {
    type: '养育', tag: '驱虫', route: 'vermifuge', icon: VermifugeIcon,
    placeholder: '不给我驱虫，小心我把虫子传给你。',
    choices: [
      { field: 'title', label: '驱虫类型', hint: '选择驱虫类型', problem: '请选择驱虫类型', names: ['体内驱虫', '体外驱虫', '体内外驱虫'] },
      { field: 'subTitle', label: '驱虫药品', hint: '选择驱虫药品', problem: '请选择驱虫药品', names: products, own: 'first', canBeTag: true },
    ],
  },
  {
    type: '养育', tag: '疫苗', route: 'vaccine', icon: VaccineIcon,
    placeholder: '让我打疫苗可以，先喂我吃零食!',
    choices: [
      { field: 'title', label: '疫苗种类', hint: '选择疫苗种类', problem: '请选择疫苗种类', names: [...vaccines.keys()], own: 'last', canBeTag: true },
      {
        field: 'subTitle', label: '疫苗名称', hint: '选择疫苗名称', problem: '请选择疫苗名称', own: 'first', ownLabel: '自定义疫苗名称', canBeTag: true,
        names: (vaccine) => vaccines.get(vaccine) ?? [],
      },
    ],
  },
  {
    type: '养育', tag: '异常', route: 'abnormity', icon: AbnormityIcon,
    placeholder: '看到我便血了吗，看到我吐了吗，看到了还不快记下来好给医生看!',
    choices: [
      {
        field: 'title', label: '宠物异常', hint: '选择异常类型', problem: '请选择异常类型', own: 'last', canBeTag: true,
        names: ['软便', '便血', '便秘', '乱尿/拉', '尿不出', '呕吐', '咳嗽', '打喷嚏', '流鼻涕', '红斑', '区域脱毛'],
      },
    ],
  },
  { type: '养育', tag: '用药', route: 'medicine', icon: MedicineIcon, placeholder: '听医生的话。' },

  { type: '随手记', tag: '随手记', route: 'note', icon: NoteIcon, placeholder: '如果你把我拍的很可爱，我可以允许你记下来。' },
  {
    type: '大事记', tag: '大事记', route: 'significant', icon: MilestoneIcon,
    placeholder: '所有的第一次，是大事，如:第一次发情;\n一辈子一次的，是大事，如:绝育;\n一年一次的，也是大事，如:生日。',
    choices: [
      {
        field: 'title', label: '事件类型', hint: '选择大事记类型', problem: '请选择大事记类型', own: 'first',
        names: ['绝育', '第一次吃猫粮', '第一次用猫砂', '第一次搞破坏', '第一次出门', '第一次发情', '生日', '到家日'],
      },
    ],
  },
]

export const kindOf = (tag: string) => kinds.find((kind) => kind.tag === tag)
export const pageOf = ({ route }: Kind) => `petSub/diary/${route}`
