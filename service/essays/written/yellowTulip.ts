/*
 * Supplies a marked English essay about spring, together with its rewritten version and feedback.
 * The teacher's sentence about beginning again is the thread: text and upgraded both quote it,
 * highlight repeats it, and a title, the centre of idea and the question pick it up. The two
 * versions draw different plans from it, reading more English books in text and speaking up in
 * class in upgraded; ending and idea follow the first. The tulip runs through the whole of
 * upgraded, which is what analysis suggests to the pupil. The guide is shared with the autumn and
 * winter essays.
 */
import type { Writing } from '../writing'
import { favouriteSeasonGuide } from './favouriteSeasonGuide'

export const yellowTulip: Writing = {
  pupil: '徐诗涵',
  language: 'English',
  grades: [5, 7],
  style: 'Narration',
  text: `
Spring is my favourite season. = 春天是我最喜欢的季节。
It is the start of a new year. = 它是新一年的开始。

When spring comes, the trees turn green and the birds {sings|sing} in the morning. = 春天来了，树绿了，鸟儿在早晨唱歌。
I can take off my heavy coat and ride my bike to school. = 我可以脱下厚厚的外套，骑自行车上学。
At the weekend, my classmates and {me|I} plant flowers in the school garden. = 周末，我和同学们在校园里种花。
Mine is a yellow tulip. = 我种的是一株黄色的郁金香。
I water it {everyday|every day}{.|.| and tell it the news of our class.} = 我每天给它浇水{。|。|，还告诉它班里的新闻。}

My teacher says, “Spring tells us to begin again.” = 老师说：“春天告诉我们，可以重新开始。”
I think she is right. = 我觉得她说得对。
So I want to read more English books this spring. = 所以这个春天我想读更多的英文书。`,
  upgraded: `
Every morning I have a meeting with a yellow tulip. = 每天早上，我都和一株黄色的郁金香开会。
I give it some water, and I tell it the news of our class. = 我给它浇点水，告诉它班里的新闻。
It never says anything, but it grows a little taller. = 它从不说话，只是又长高了一点。

We planted it in the school garden when spring came. = 春天来的时候，我们把它种在校园里。
That week, I put my heavy coat away and rode my bike to school again. = 那个星期，我收起厚外套，又骑着自行车上学了。
The wind smelled of wet grass, and even the birds sounded new. = 风里有湿湿的青草味，连鸟叫声都像是新的。

Last term I was afraid to speak English in class. = 上学期，我害怕在课堂上说英语。
“Spring tells us to begin again,” my teacher said. = “春天告诉我们，可以重新开始。”老师说。
So now I practise with my tulip, and tomorrow I am going to put up my hand. = 所以现在我对着郁金香练习，明天，我要举起手来。`,
  vocabulary: [
    ['take off', '', 'v.', '脱下'],
    ['heavy coat', '', 'n.', '厚外套'],
    ['plant', '', 'v.', '种植'],
    ['tulip', '', 'n.', '郁金香'],
    ['water', '', 'v.', '浇水'],
    ['rode', 'ride', 'v.', '骑'],
    ['begin again', '', 'v.', '重新开始'],
    ['practise', '', 'v.', '练习'],
    ['put up my hand', 'put up one’s hand', 'v.', '举手'],
  ],
  share: 0.92,
  comments: [
    'Shihan, 你的黄色郁金香，已经在老师心里开花了！你写了春天能做的事，又写了春天带给你的决心，文章有了成长的味道。老师很高兴你记住了那句话。这个春天，老师推荐的第一本英文书已经放在图书角，等你去打开。',
    '结构完整，由季节特点到个人活动，再到感悟与计划，层次递进。能使用 when 引导的时间状语从句和直接引语。错误：birds 为复数，动词不加 s；作主语应使用 I；“每天”作副词时 every 与 day 分写。可适当增加对郁金香的描写，使重点更突出。',
    '报告：一株黄色郁金香正在接受诗涵同学的专车（自行车）级照顾。它想说：every day 请分开走，挤在一起的 everyday 是形容词，不浇水的。文章最后立下读书的目标，郁金香表示会监督到底。',
  ],
  notes: [
    '两句话点明喜欢的季节，简洁。可以加一个理由，让开头更有你的味道。',
    '先写大自然，再写自己，郁金香是很好的重点。注意 birds sing、my classmates and I、every day。',
    '把老师的话和自己的计划连起来，文章有了新的高度。',
  ],
  checks: [
    ['内容要点', '优秀', '写了景色、活动，还有自己的计划。'],
    ['语法正确', '良好', '主谓一致和代词主格需要留心。'],
    ['词汇运用', '优秀', 'take off、plant、tulip 使用准确。'],
    ['句式变化', '优秀', '有从句，有引语，长短结合。'],
    ['书写规范', '良好', 'every day 写成了一个词，其余正确。'],
  ],
  titles: ['My Yellow Tulip', 'Begin Again', 'A Meeting in the Garden'],
  opening: 'I have a friend who is yellow, quiet and always thirsty. We met last spring.',
  ending: 'The tulip opened this morning. So did my first English book.',
  errors: [
    ['the birds sings in the morning', 'the birds sing in the morning（birds 是复数，动词不加 s）'],
    ['my classmates and me plant flowers', 'my classmates and I plant flowers（作主语用 I）'],
    ['I water it everyday.', 'I water it every day.（everyday 是形容词，意思是“日常的”）'],
  ],
  analysis: [
    ['从看到的写到想到的', '前半写春天的样子，后半写春天给你的启发，文章因此比单纯写景更深一层。'],
    ['抓住一样东西', '如果让郁金香从头到尾都出现，它就会像一根线，把整篇文章串起来。'],
    ['推荐阅读', '《The Tiny Seed》《The Secret Garden》'],
  ],
  highlight: 'Spring tells us to begin again. 引用老师的话，自然地引出了自己的行动。',
  advice: '给郁金香多写两句：它今天多高了？第一片花瓣打开时，你在做什么？',
  question: 'What do you want to begin again this spring?',
  exercises: [
    [
      '选词填空：I read English ____. It is my ____ habit. (every day / everyday)',
      '一个告诉我们“多久一次”，一个用来修饰名词。',
      'every day; everyday',
    ],
    [
      '用 When … comes, … 写一句话，说说考试结束后的那一天。',
      '从句在前，中间用逗号隔开。',
      'When the last day of exams comes, even my pencil wants to sleep.',
    ],
  ],
  idea: {
    center: 'Spring is my favourite season because I can begin again.',
    sections: [
      { title: 'The season I like', points: ['Spring, the start of a year'], suggestion: '' },
      {
        title: 'What changes in spring',
        points: ['Green trees and singing birds', 'No heavy coat, a bike ride to school'],
        suggestion: 'Use “when” once.',
      },
      {
        title: 'My yellow tulip',
        points: ['Planting it with my classmates', 'Watering it every day'],
        suggestion: 'Make this the longest part.',
      },
      {
        title: 'My plan',
        points: ['What my teacher said', 'Reading more English books'],
        suggestion: '',
      },
    ],
  },
  guide: favouriteSeasonGuide,
}
