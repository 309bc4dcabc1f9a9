/** Common questions of new cat and dog owners, and the answers that `ai.ts` sends, because there is no real AI service. */
const answers: [question: RegExp, answer: string][] = [
  [
    /沙发|磨爪/,
    `它不是在搞破坏，是在磨爪子、伸懒腰，顺便留下自己的味道。

把一块抓板立在它常抓的那一角旁边，要稳，要比它站直了还高。它去抓抓板，马上夸它，给一点零食；沙发的角先用毯子盖住。

指甲两周剪一次，不要打它，也不要对它喊。一般两三周就会换地方。`,
  ],
  [
    /第一晚|第一夜|第一天|刚到家|刚接回/,
    `先只给它一个安静的小房间：猫砂盆、水、饭，还有一个能钻进去的纸箱。

留一盏小夜灯，坐在旁边做自己的事，等它自己走过来。躲起来、叫几声、头一天吃得少，都很常见。

幼猫半天、成猫一天什么都没吃，就带去医院看看。`,
  ],
  [
    /疫苗|打针/,
    `小猫一般从八周大开始打猫三联，每隔三到四周一针，打到十六周；小狗也差不多。满三个月以后再打狂犬疫苗。

刚到家先适应一两周，吃喝、精神都正常再去。打完留在医院观察半小时，一周内不洗澡。

具体哪天打、打哪一种，听医生的。日期可以记在宠物日记的“疫苗”里。`,
  ],
]

export const preparedAnswer = (question: string) => answers.find(([pattern]) => pattern.test(question))?.[1]
