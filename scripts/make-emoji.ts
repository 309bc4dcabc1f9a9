import { mkdirSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { icons } from '@iconify-json/fluent-emoji-flat'
import { emojiMap, emojiName } from '../src/utils/emoji.ts'

/** The icon of each emoji of the app. After a change, run `npx tsx scripts/make-emoji.ts` to write the picture files. */
const pictures: Record<string, string> = {
  龇牙: 'beaming-face-with-smiling-eyes', 调皮: 'winking-face-with-tongue', 流汗: 'grinning-face-with-sweat',
  偷笑: 'face-with-hand-over-mouth', 再见: 'waving-hand', 敲打: 'hammer', 擦汗: 'downcast-face-with-sweat',
  流泪: 'crying-face', 大哭: 'loudly-crying-face', 嘘: 'shushing-face', 酷: 'smiling-face-with-sunglasses',
  抓狂: 'exploding-head', 委屈: 'sad-but-relieved-face', 可爱: 'smiling-face-with-smiling-eyes',
  色: 'smiling-face-with-heart-eyes', 害羞: 'smiling-face-with-hearts', 得意: 'relieved-face', 吐: 'face-vomiting',
  微笑: 'slightly-smiling-face', 怒: 'pouting-face', 尴尬: 'grimacing-face', 惊恐: 'face-screaming-in-fear',
  冷汗: 'anxious-face-with-sweat', 白眼: 'face-with-rolling-eyes', 傲慢: 'face-with-monocle',
  难过: 'slightly-frowning-face', 惊讶: 'astonished-face', 疑问: 'thinking-face', 困: 'sleeping-face',
  么么哒: 'face-blowing-a-kiss', 憨笑: 'grinning-squinting-face', 衰: 'face-with-head-bandage', 撇嘴: 'confused-face',
  阴险: 'smirking-face', 奋斗: 'flexed-biceps', 发呆: 'face-without-mouth', 右哼哼: 'unamused-face',
  坏笑: 'smiling-face-with-horns', 鄙视: 'face-with-raised-eyebrow', 晕: 'face-with-spiral-eyes', 大兵: 'military-helmet',
  可怜: 'pleading-face', 饥饿: 'drooling-face', 咒骂: 'face-with-symbols-on-mouth', 折磨: 'tired-face', 抠鼻: 'nose',
  鼓掌: 'clapping-hands', 糗大了: 'flushed-face', 左哼哼: 'unamused-face mirrored', 打哈欠: 'yawning-face',
  快哭了: 'face-holding-back-tears', 吓: 'fearful-face', 闭嘴: 'zipper-mouth-face', 猪头: 'pig-face', 玫瑰: 'rose',
  便便: 'pile-of-poo', 炸弹: 'bomb', 菜刀: 'kitchen-knife', 爱心: 'red-heart', 示爱: 'heart-with-arrow',
  抱抱: 'hugging-face', 强: 'thumbs-up', 弱: 'thumbs-down', 握手: 'handshake', 胜利: 'victory-hand', 抱拳: 'folded-hands',
  凋谢: 'wilted-flower', 蛋糕: 'birthday-cake', 西瓜: 'watermelon', 啤酒: 'beer-mug', 勾引: 'call-me-hand', OK: 'ok-hand',
  爱你: 'love-you-gesture', 咖啡: 'hot-beverage', 月亮: 'crescent-moon', 差劲: 'pinching-hand', 拳头: 'oncoming-fist',
  心碎了: 'broken-heart', 太阳: 'sun-with-face', 皮球: 'soccer-ball', 篮球: 'basketball', NO: 'prohibited',
  跳跳: 'kangaroo', 转圈: 'cyclone', 跳绳: 'yo-yo', 激动: 'star-struck', 街舞: 'man-dancing', 献吻: 'kiss-mark',
  左太极: 'yin-yang mirrored', 右太极: 'yin-yang', 猫咪: 'cat-face', 红双喜: 'japanese-congratulations-button',
  鞭炮: 'firecracker', 红灯笼: 'red-paper-lantern', 麻将: 'mahjong-red-dragon', 麦克风: 'microphone',
  礼品袋: 'shopping-bags', 信封: 'envelope', 彩带: 'party-popper', 蜡烛: 'candle', 爆筋: 'anger-symbol',
  棒棒糖: 'lollipop', 奶瓶: 'baby-bottle', 面条: 'steaming-bowl', 香蕉: 'banana', 飞机: 'airplane',
  多云: 'sun-behind-cloud', 下雨: 'cloud-with-rain', 钞票: 'yen-banknote', 熊猫: 'panda', 灯泡: 'light-bulb',
  闹钟: 'alarm-clock', 雨伞: 'umbrella', 彩球: 'balloon', 钻戒: 'ring', 纸巾: 'roll-of-paper',
}

const folder = 'public/static/emoji'
mkdirSync(folder, { recursive: true })
for (const name of emojiName) {
  const [icon = '', isMirrored] = (pictures[name.slice(1, -1)] ?? '').split(' ')
  const body = icons.icons[icon]?.body
  const file = emojiMap[name]
  if (!body || !file) throw new Error(`No picture for the emoji ${name}`)
  const drawing = isMirrored ? `<g transform="matrix(-1 0 0 1 32 0)">${body}</g>` : body
  writeFileSync(join(folder, file), `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 32">${drawing}</svg>\n`)
}
