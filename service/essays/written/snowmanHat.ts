/*
 * Supplies a marked English essay about winter, with its rewritten version, feedback and
 * exercises. The sentence about cold hands and a warm heart ties much of it together: comments and
 * highlight quote it, notes praises the contrast, a title shortens it and the second exercise asks
 * for the same pattern. upgraded moves the thought to its last line in a changed form, so the
 * quotations depend on text and not on upgraded. The guide is the same object that the autumn and
 * spring essays use, so advice meant only for winter can't be added to it without showing there.
 */
import type { Writing } from '../writing'
import { favouriteSeasonGuide } from './favouriteSeasonGuide'

/**
 * The full stop sits inside the braces after He looked very funny, because the third wording goes
 * on: two readings end in funny. and the third in funny, like our PE teacher. No other stop may
 * follow the group, and the Chinese side works the same way. checks counts one slip each in past
 * tense, third person and superlative, matching snow, come and goodest, so another of these kinds
 * makes it wrong. The errors entries needn't be exact: one drops together. In the first exercise
 * snowed is the only -ed form, as its hint says.
 */
export const snowmanHat: Writing = {
  pupil: '张俊熙',
  language: 'English',
  grades: [5, 7],
  style: 'Narration',
  text: `
I like winter best. = 我最喜欢冬天。
Many people don't like it because it is cold, but I think it is fun. = 很多人不喜欢冬天，因为太冷，可我觉得它很有趣。

Last winter it {snow|snowed} for two days. = 去年冬天，雪下了两天。
My sister and I made a snowman in front of our house. = 我和妹妹在家门口堆了一个雪人。
We gave him a carrot nose and my old hat. = 我们给他安上胡萝卜鼻子，戴上我的旧帽子。
He looked very funny{.|.|, like our PE teacher.} = 他看起来很滑稽{。|。|，像我们的体育老师。}
Then we had a snowball fight. = 然后我们打了一场雪仗。
My hands were cold, but my heart was warm. = 我的手是冷的，心却是暖的。

In winter we also have the Spring Festival. = 冬天我们还有春节。
Everyone {come home and eats|comes home and eats} dumplings together. = 每个人都回到家，一起吃饺子。
That is the {goodest|best} time of the year. = 那是一年里最美好的时光。`,
  upgraded: `
Our snowman had my old hat and a carrot nose, and he looked just like our PE teacher. = 我们的雪人戴着我的旧帽子，安着胡萝卜鼻子，看起来和体育老师一模一样。
My sister asked him to run, but he only smiled. = 妹妹让他跑步，他只是笑。
That is why I love winter. = 这就是我喜欢冬天的原因。

Many people stay inside when it is cold. = 天冷的时候，很多人待在屋里。
They miss the best part! = 他们错过了最精彩的部分！
Last winter it snowed for two days, and our street became a big white playground. = 去年冬天下了两天雪，我们那条街变成了一个白色的大操场。
We had a snowball fight with all our neighbours, and Grandpa won. = 我们和所有邻居打雪仗，爷爷赢了。

Winter also brings the Spring Festival. = 冬天还带来了春节。
Everyone comes home, and there are never enough chairs, so my sister and I share one. = 每个人都回家，椅子总是不够，我和妹妹就挤一把。
My hands may be cold in winter, but my heart is always warm. = 冬天我的手也许是冷的，可我的心总是暖的。`,
  vocabulary: [
    ['snowman', '', 'n.', '雪人'],
    ['carrot', '', 'n.', '胡萝卜'],
    ['snowball fight', '', 'n.', '打雪仗'],
    ['in front of', '', 'prep.', '在……前面'],
    ['playground', '', 'n.', '操场，游乐场'],
    ['neighbours', 'neighbour', 'n.', '邻居'],
    ['Spring Festival', '', 'n.', '春节'],
    ['dumplings', 'dumpling', 'n.', '饺子'],
    ['share', '', 'v.', '分享，合用'],
  ],
  share: 0.87,
  comments: [
    'Junxi, “My hands were cold, but my heart was warm.” 老师读到这里，心也暖了！你没有怕冷，而是带着妹妹把冬天玩成了游乐场。雪人戴上你的旧帽子，一定很神气。记得 everyone 虽然是“大家”，却要当成一个人来看，动词加 s 哦。',
    '观点明确，用 because 说明他人看法，再以 but 转折引出自己的观点，有条理。能用过去时讲述一件具体的事。错误：snow 未变为过去式；everyone 作主语时谓语用单数；good 的最高级为 best。建议整理一张不规则变化表，每天记三个。',
    'Breaking news：一位戴旧帽子的雪人被指长得像人，胡萝卜鼻子拒绝回应。俊熙同学的冬天又冷又热闹，打雪仗的战况还可以再透露一点！goodest 听起来很努力，可惜它的真名叫 best。',
  ],
  notes: [
    '先说别人不喜欢，再说自己喜欢，观点一下子就突出了。',
    '堆雪人的经过写得清楚又好玩，最后一句冷和暖的对比真棒！snow 要用过去式。',
    '想到了春节和团圆，冬天更温暖了。注意 everyone comes 和 best。',
  ],
  checks: [
    ['内容要点', '优秀', '季节、活动、理由都有，还讲了一个小故事。'],
    ['语法正确', '中等', '过去式、第三人称单数和最高级各错一处。'],
    ['词汇运用', '优秀', 'snowball fight、carrot nose 等词语具体有趣。'],
    ['句式变化', '良好', '会用 because 和 but，部分句子可以合并。'],
    ['书写规范', '良好', '字迹清楚，个别单词间距过小。'],
  ],
  titles: ['The Snowman with My Hat', 'Cold Hands, Warm Heart', 'A Street Full of Snow'],
  opening:
    'Do you know a man who eats nothing, says nothing, and wears my old hat? I met him last winter.',
  ending:
    'When the snowman was gone, only my hat was left on the ground. It was wet, and it was smiling.',
  errors: [
    [
      'Last winter it snow for two days.',
      'Last winter it snowed for two days.（过去的事用过去式）',
    ],
    [
      'Everyone come home and eats dumplings.',
      'Everyone comes home and eats dumplings.（everyone 看作单数）',
    ],
    [
      'That is the goodest time of the year.',
      'That is the best time of the year.（good – better – best）',
    ],
  ],
  analysis: [
    [
      '用对比开头',
      'Many people don’t like it…, but I think it is fun. 先退一步，再亮出观点，很有说服力。',
    ],
    [
      '可以合并的句子',
      'We gave him a carrot nose and my old hat, so he looked very funny. 用 so 连接，原因和结果更清楚。',
    ],
    ['推荐阅读', '《The Snowy Day》《The Snowman》'],
  ],
  highlight: 'My hands were cold, but my heart was warm. 两个短句，一冷一暖，余味十足。',
  advice: '打雪仗是最热闹的部分，加一句谁躲在哪里、谁被打中了，让我们也跟着跑起来。',
  question: 'What would your snowman say if he could talk?',
  exercises: [
    [
      '写出过去式：snow, make, give, have, eat, come。',
      '只有一个是直接加 -ed 的，其余都要记住。',
      'snowed, made, gave, had, ate, came',
    ],
    [
      '用 My … was/were …, but my … was/were … 写一句对比的话。',
      '身体的感觉和心里的感觉可以相反。',
      'My legs were tired, but my eyes were still dancing.',
    ],
  ],
  idea: {
    center: 'Winter is cold outside but warm for me.',
    sections: [
      {
        title: 'My opinion',
        points: ['Why many people don’t like winter', 'Why I do'],
        suggestion: 'Use “but” to turn around.',
      },
      {
        title: 'A snowy day',
        points: ['Making the snowman', 'The snowball fight'],
        suggestion: 'All verbs in the past.',
      },
      {
        title: 'The Spring Festival',
        points: ['Everyone comes home', 'Dumplings'],
        suggestion: 'End with a warm feeling.',
      },
    ],
  },
  guide: favouriteSeasonGuide,
}
