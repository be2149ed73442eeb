/*
 * Supplies a marked English travel story with its rewritten version and feedback. Both versions
 * tell the same events, but upgraded opens at the moment the train is gone and comes back to it at
 * the end, so its sentences don't pair off with those of text. The feedback quotes the pupil:
 * comments repeats the mother's line about three more hours, a title shortens it, and highlight
 * takes the pig sentence with in the world, the wording of the first two alternatives and not of
 * the third. Rewording such a line in text therefore means searching the other fields for it.
 */
import type { Writing } from '../writing'

/**
 * The street line shows one brace group carrying two kinds of change: it reads visited a old
 * street, then visited an old street, then walked to an old street, so the third keeps the
 * corrected article. The Chinese group changes only at the third, as the article has no
 * counterpart there. Strings in single quotes use the curved apostrophe, which doesn't end them,
 * while text uses the straight one, so searching for the curved didn’t finds the errors entry but
 * not the sentence. checks says the first two sentences each hold a tense slip, so keep them
 * first.
 */
export const missedTrain: Writing = {
  pupil: '冯静雯',
  language: 'English',
  grades: [7, 12],
  style: 'Narration',
  text: `
Last summer, my mother and I {go|went} to Chengdu by train. = 去年夏天，我和妈妈坐火车去成都。
I was so excited that I {can't|couldn't} sleep the night before. = 我激动得前一天晚上睡不着觉。

But we missed the train! = 可是我们错过了火车！
I stood in the station and cried. = 我站在车站里哭了。
My mother didn't {angry|get angry}. = 妈妈没有生气。
She bought {two bowl of noodles|two bowls of noodles} and said, “Now we have three more hours for our trip.” = 她买了两碗面，说：“现在我们的旅行多了三个小时。”

So we {visited a old street|visited an old street|walked to an old street} near the station. = 于是我们{参观了|参观了|走到了}车站附近的一条老街。
An old man was making {sugar animals|sugar animals|animals out of sugar}. = 一位老爷爷在做糖画动物。
He let me try, and I made a panda. = 他让我试一试，我做了一只熊猫。
It looked like a pig, but he said it was the happiest panda {in the world|in the world|he had ever seen}. = 它看起来像头猪，可他说这是{世界上|世界上|他见过的}最快乐的熊猫。

We saw real pandas the next day. = 第二天我们见到了真正的大熊猫。
They were lovely, but I remember the sugar one best. = 它们很可爱，但我记得最清楚的是那只糖熊猫。`,
  upgraded: `
“The train has left.” = “火车已经开走了。”
When I heard these words, I stood in the middle of the station and cried. = 听到这句话，我站在车站中间哭了起来。
It was my first trip to Chengdu, and I had packed my bag three times. = 那是我第一次去成都，我把背包收拾了三遍。

My mother looked at the clock and smiled. = 妈妈看了看钟，笑了。
“We have three more hours for our trip,” she said, and took my hand. = “我们的旅行多了三个小时。”她说着，牵起了我的手。

Behind the station there was an old street that was in no guidebook. = 车站后面有一条老街，哪本旅行指南上都没有它。
An old man was drawing animals with hot sugar, and he let me have a try. = 一位老爷爷正用热糖画动物，他让我试一试。
I wanted to make a panda, but it turned out to be a pig. = 我想画一只熊猫，结果却成了一头猪。
He held it up to the sun and said, “This is the happiest panda I have ever seen.” = 他把它举到阳光下，说：“这是我见过的最快乐的熊猫。”

The next day I saw real pandas, and they were lovely. = 第二天我见到了真正的大熊猫，它们很可爱。
However, when people ask me about Chengdu, I always begin with the train that we missed. = 不过，每当有人问起成都，我总是从那趟错过的火车讲起。`,
  vocabulary: [
    ['excited', '', 'adj.', '激动的，兴奋的'],
    ['missed', 'miss', 'v.', '错过'],
    ['two bowls of', 'a bowl of', 'n.', '两碗……'],
    ['get angry', '', 'v.', '生气'],
    ['out of sugar', 'out of', 'prep.', '用糖（做成）'],
    ['had packed', 'pack', 'v.', '收拾（行李）'],
    ['guidebook', '', 'n.', '旅行指南'],
    ['have a try', '', 'v.', '试一试'],
    ['turned out to be', 'turn out to be', 'v.', '结果是'],
    ['held it up', 'hold up', 'v.', '举起'],
  ],
  share: 0.89,
  comments: [
    'Jingwen, 你把一次“倒霉”的旅行写成了最幸运的三个小时！妈妈那句 “Now we have three more hours for our trip” 真让人喜欢。那只像小猪的熊猫也太可爱了。语法上，请记得把动词都换成过去时的衣服。期待你写下一次旅行，哪怕又错过了火车！',
    '内容完整，时间、人物、事件、感受四个要点齐备，并以“误车”制造波折，选材优于常见的景点罗列。能使用 so…that… 和直接引语。主要问题：时态前后不一致（go, can’t）；量词短语中的名词复数（two bowls）；angry 是形容词，前面需要动词。建议写完后专门检查一遍动词。',
    'A panda that looks like a pig! 老师笑得差点把红笔当成糖吃了。你的旅行没有从景点开始，而是从一碗面开始，这样的导游请给我来一位。只是 go 和 can’t 还留在“现在”，没赶上去年夏天的火车，快回头接它们。',
  ],
  notes: [
    '一开始就交代了时间、人物和目的地。写去年的事，go 和 can’t 都要用过去式。',
    '全文的转折点，写得又短又有力。妈妈的话很有智慧。注意 two bowls 和 get angry。',
    '糖画熊猫的故事生动有趣。old 以元音开头，前面用 an。',
    '用“真熊猫”和“糖熊猫”作对比收尾，巧妙地回答了题目中的 remember。',
  ],
  checks: [
    ['内容要点', '优秀', '去哪里、和谁、做了什么、感受如何，全部写到。'],
    ['时态语态', '中等', '前两句各有一处应改为一般过去时。'],
    ['词汇运用', '良好', '用词准确自然，量词短语和冠词需留心。'],
    ['连贯衔接', '优秀', 'But、So、the next day 使故事一环扣一环。'],
    ['创意表达', '优秀', '不写景点写意外，令人印象深刻。'],
  ],
  titles: ['Three More Hours', 'The Happiest Panda in Chengdu', 'Thank You, Missed Train!'],
  opening: '“The train has left,” the woman said. That was how the best trip of my life began.',
  ending: 'I have forgotten the name of our hotel, but I can still taste that sugar panda.',
  errors: [
    [
      'my mother and I go to Chengdu by train',
      'my mother and I went to Chengdu by train（Last summer 表示过去）',
    ],
    ['She bought two bowl of noodles', 'She bought two bowls of noodles（two 后面的 bowl 用复数）'],
    ['My mother didn’t angry', 'My mother didn’t get angry（didn’t 后面要跟动词原形）'],
    ['we visited a old street', 'we visited an old street（old 以元音音素开头）'],
  ],
  analysis: [
    ['选材', '多数同学会写“去了哪些地方”，你写的是“没去成的时候发生了什么”，一下子就与众不同。'],
    [
      '可以升级的句子',
      '把 I was so excited… 与后文连起来：越激动，误车时就越失望，故事的起伏会更大。',
    ],
    ['推荐阅读', '《Charlotte’s Web》《The Railway Children》'],
  ],
  highlight:
    'It looked like a pig, but he said it was the happiest panda in the world. 幽默与温暖都在一句话里。',
  advice: '检查时用手指点着每一个动词，问自己：这件事是现在做的，还是去年夏天做的？',
  question: 'What would you do if you had three more hours in a strange city?',
  exercises: [
    [
      '用所给动词的正确形式填空：When we ____ (arrive), the bus ____ already ____ (leave).',
      '“离开”发生在“到达”之前，要用过去完成时。',
      'arrived; had, left',
    ],
    [
      '用 turn out to be 写一句话，说说一件和你想的不一样的事。',
      'I thought …, but it turned out to be …',
      'I thought the box was a present for me, but it turned out to be my new maths book.',
    ],
  ],
  idea: {
    center: 'A missed train gave us the best part of our trip.',
    sections: [
      {
        title: 'The plan',
        points: ['When, where and with whom', 'How excited I was'],
        suggestion: 'Use the simple past from the first sentence.',
      },
      {
        title: 'The problem',
        points: ['We missed the train', 'What Mum said and did'],
        suggestion: 'Use her own words.',
      },
      {
        title: 'The surprise',
        points: ['An old street near the station', 'The sugar panda that looked like a pig'],
        suggestion: 'Tell it step by step: saw, tried, laughed.',
      },
      {
        title: 'What I remember',
        points: ['Real pandas and the sugar one'],
        suggestion: 'End with a feeling, not with a list of places.',
      },
    ],
  },
  guide: {
    sampleEssay: `A Day Without a Map
In May, my cousin and I visited Xiamen. On the first morning, the wind took our map and threw it into the sea.
“Great,” my cousin said, “now we can't get lost, because we don't know where we should go.” So we followed a yellow cat. It led us up some steps, past a wall full of flowers, and into a tiny noodle shop. The owner was the cat's grandmother, or so she told us.
We never bought another map. I still don't know the name of that street, but I could find the noodles with my eyes closed.`,
    opening: `Begin in the middle: “The train has left,” the woman said.
Begin with something you carried: There was one thing in my bag that I never used.`,
    ending: `Say what you remember best, not what was most famous.
Finish with a smile: Next time I will be late again.`,
    headline: `Something that went wrong and became fun
A stranger who helped you
A taste, a smell or a sound that brings the place back`,
    word: `Time: at first, after that, an hour later, the next day
Feelings: excited, disappointed, to my surprise, can't help laughing
Actions: miss, set off, wander, look forward to`,
  },
}
