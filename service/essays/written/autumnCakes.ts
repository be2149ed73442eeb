/*
 * Supplies a marked English essay about autumn as one constant: the pupil's own text, a rewritten
 * version, and the feedback that belongs to them. The fields depend on each other through quoted
 * wording and not through references, so no compiler error appears when one of them drifts. A slip
 * marked in text is explained again in comments, notes, checks and errors, and has to be changed
 * in all of them together. The vocabulary draws on both versions of the essay. Only guide comes
 * from another module, as a reference to an object that other essays about seasons use too.
 */
import type { Writing } from '../writing'
import { favouriteSeasonGuide } from './favouriteSeasonGuide'

/**
 * In text and upgraded, a blank line starts a new paragraph and an equals sign parts each English
 * sentence from its Chinese. Braces hold alternative wordings in order: the pupil's, the corrected
 * one, and sometimes a richer third. So {leafs|leaves} gives leafs, then leaves, while the kite
 * line repeats its first wording because nothing there was wrong. Its Chinese has three
 * alternatives too, since the third changes the meaning. Keep one note per paragraph, four here.
 * In vocabulary, full of occurs in the two texts only within a third wording, so dropping that
 * wording orphans the entry.
 */
export const autumnCakes: Writing = {
  pupil: '曹可馨',
  language: 'English',
  grades: [5, 7],
  style: 'Narration',
  text: `
There are four seasons in a year. = 一年有四个季节。
My favourite season is autumn. = 我最喜欢的季节是秋天。

In autumn, the weather is cool and the sky is very blue. = 秋天，天气凉爽，天空很蓝。
The {leafs|leaves} turn yellow and red. = 树叶变成黄色和红色。
They fall down like little boats. = 它们像小船一样落下来。
I often go to the park with my father. = 我常常和爸爸一起去公园。
We {fly kites and take photos there|fly kites and take photos there|fly kites there, and then we take photos of the trees}. = 我们在那里放风筝{、拍照片|、拍照片|，然后给树拍照}。

Autumn is also a season for food. = 秋天也是品尝美食的季节。
My grandma {make|makes} sweet potato cakes for me. = 外婆会给我做红薯饼。
They are so delicious that I always eat three! = 它们太好吃了，我每次都要吃三个！

I love autumn because {it beautiful and busy|it is beautiful and busy|it is beautiful, busy and full of good smells}. = 我爱秋天，因为它{美丽又忙碌|美丽又忙碌|美丽、忙碌，还到处香喷喷的}。
What about you? = 你呢？`,
  upgraded: `
Can you smell autumn? = 你能闻到秋天的味道吗？
I can, and it smells like sweet potato cakes. = 我能，它闻起来像红薯饼。

Every September, my grandma buys a big bag of sweet potatoes. = 每年九月，外婆都会买一大袋红薯。
I wash them, and she turns them into small golden cakes. = 我负责洗，她把它们变成金黄的小饼。
I always say I will eat only one, but I always eat three. = 我总说只吃一个，可总会吃掉三个。

After that, my father and I go to the park to fly our kite. = 然后，我和爸爸去公园放风筝。
The sky is high and blue, and the leaves fall down like little boats. = 天空又高又蓝，树叶像小船一样飘落。
Once a red leaf landed on my head, and my father said, “Autumn likes you, too.” = 有一次，一片红叶落在我头上，爸爸说：“秋天也喜欢你。”

That is why autumn is my favourite season. = 这就是我最喜欢秋天的原因。
It is cool outside, but it always makes me feel warm. = 外面凉凉的，它却总让我觉得温暖。`,
  vocabulary: [
    ['leaves', 'leaf', 'n.', '树叶（复数）'],
    ['fall down', '', 'v.', '落下'],
    ['fly kites', 'fly a kite', 'v.', '放风筝'],
    ['sweet potato', '', 'n.', '红薯'],
    ['delicious', '', 'adj.', '美味的'],
    ['turns them into', 'turn … into …', 'v.', '把……变成……'],
    ['golden', '', 'adj.', '金黄色的'],
    ['landed', 'land', 'v.', '落在，降落'],
    ['full of', 'be full of', 'adj.', '充满……的'],
  ],
  share: 0.9,
  comments: [
    'Kexin, 你的作文让老师闻到了红薯饼的香味！“fall down like little boats”这个比喻是你自己想出来的吧？真美。你还大胆用了 so…that… 句型，用得很准确。注意名词复数和第三人称单数这两个小朋友，它们总爱躲起来。再读一遍，把它们都找出来吧。',
    '要点齐全：天气、活动和喜爱的理由都写到了，段落清楚。so…that… 与 because 使用恰当。存在三处语法错误：leaf 的复数应为 leaves；grandma 后的动词应加 s；because 从句缺少 be 动词。建议每写完一句，先找主语，再检查动词。',
    'Three cakes? 老师只想问一句：还有吗？你的秋天有颜色、有风筝，还有一位会做饼的外婆，谁读了都想搬到你家去住。只是有一片 leaf 变成复数时忘了换衣服，it 后面也跑丢了一个 is，快把它们接回来！',
  ],
  notes: [
    '开头直接回答问题，很好。第一句人人都会写，可以换成一个问句，更吸引人。',
    '“像小船一样落下来”是全文最美的一句！leaf 的复数要变成 leaves。',
    '写到了外婆和红薯饼，秋天就有了你自己的味道。grandma 是“她”，动词要用 makes。',
    'because 后面也是一个完整的句子，别忘了 is。最后反问读者，很亲切。',
  ],
  checks: [
    ['内容要点', '优秀', '天气、活动、原因三个要点都写到了。'],
    ['语法正确', '中等', '名词复数、第三人称单数和 be 动词各错一处。'],
    ['词汇运用', '优秀', 'sweet potato cakes、delicious 具体生动，不只会用 good。'],
    ['句式变化', '良好', '有 so…that… 和 because，其余多是短句，可以合并一两处。'],
    ['书写规范', '优秀', '字母工整，大小写和标点都正确。'],
  ],
  titles: ['Autumn Smells Sweet', 'Three Sweet Potato Cakes', 'Little Boats in the Sky'],
  opening:
    'Can you smell autumn? I can. It smells like the sweet potato cakes in my grandma’s kitchen.',
  ending:
    'The leaves will go, but the taste of autumn stays with me all year. Which season tastes best to you?',
  errors: [
    ['The leafs turn yellow and red.', 'The leaves turn yellow and red.（leaf 的复数是 leaves）'],
    [
      'My grandma make sweet potato cakes for me.',
      'My grandma makes sweet potato cakes for me.（主语是第三人称单数）',
    ],
    [
      'I love autumn because it beautiful and busy.',
      'I love autumn because it is beautiful and busy.（形容词前要有 be 动词）',
    ],
  ],
  analysis: [
    ['结构', '总—分—总：先说喜欢哪个季节，再写景色和美食，最后说原因，读的人一目了然。'],
    [
      '最出彩的句型',
      'They are so delicious that I always eat three! 用结果说明程度，比 very delicious 有力。',
    ],
    ['推荐阅读', '《Frog and Toad All Year》《The Little House》'],
  ],
  highlight: 'They fall down like little boats. 一个比喻，让落叶有了方向，也有了心情。',
  advice: '把 fly kites 和 take photos 写成一件小事：那天风大不大？你给谁拍了照？',
  question: 'If autumn were a person, what would he or she look like?',
  exercises: [
    [
      '用 so…that… 把两句话合成一句：The kite is high. I can’t see it.',
      '先写形容词，再写它带来的结果。',
      'The kite is so high that I can’t see it.',
    ],
    [
      '写出下列名词的复数：leaf, knife, potato, photo, family。',
      '以 f 或 fe 结尾的词常常要变；以 o 结尾的词要一个一个记。',
      'leaves, knives, potatoes, photos, families',
    ],
  ],
  idea: {
    center: 'Autumn is my favourite season because it is beautiful and delicious.',
    sections: [
      {
        title: 'Beginning: which season?',
        points: ['Ask a question or name the season', 'One word that describes it'],
        suggestion: 'Two sentences are enough.',
      },
      {
        title: 'Middle: what can you see and do?',
        points: ['The sky and the leaves', 'Flying kites with Dad', 'Grandma’s sweet potato cakes'],
        suggestion: 'Choose one activity and tell a small story about it.',
      },
      {
        title: 'End: why do you love it?',
        points: ['Give your own reason with “because”', 'Ask the reader a question'],
        suggestion: '',
      },
    ],
  },
  guide: favouriteSeasonGuide,
}
