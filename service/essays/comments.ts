import type { EssayLanguage } from '../../src/api/questions'

/** How well an essay did: a share of the full score, and the teacher's first words about it. */
const levels = [
  { share: 0.92, opening: '读你的作文是一种享受，这是一篇优秀的习作。' },
  { share: 0.85, opening: '这篇作文写得不错，看得出你认真构思过。' },
  { share: 0.78, opening: '你把想说的内容都写出来了，条理也比较清楚。' },
  { share: 0.88, opening: '文章内容充实，语句通顺，读起来很亲切。' },
  { share: 0.7, opening: '你抓住了题目的要求，有自己的想法，这很可贵。' },
  { share: 0.95, opening: '真为你高兴！这篇作文可以当作范文读给同学们听。' },
  { share: 0.82, opening: '这篇作文结构完整，中心明确，有进步。' },
]

const remarks = {
  Chinese: {
    strengths: [
      '开头直接点题，几个动作描写很传神，让人仿佛亲眼看到了当时的情景。',
      '你观察得很仔细，颜色、声音和气味都写到了，画面感很强。',
      '人物的对话符合身份，一句话就让性格跃然纸上。',
      '详略安排得当，最重要的部分舍得花笔墨，结尾又自然地回到了题目。',
      '比喻用得新鲜贴切，不是从书上搬来的，而是你自己的发现。',
    ],
    advice: [
      '中间一段可以再慢一点：当时你心里怎么想？把心情的变化写出来，文章会更动人。',
      '有两处句子偏长，试着断成短句，读起来会更有力。',
      '“然后”出现得多了一些，可以换成表示时间或地点的词语来衔接。',
      '注意“的、地、得”的用法，写完以后轻声读一遍，就能发现小问题。',
    ],
  },
  English: {
    strengths: [
      '要点齐全，段落分明，first、then、finally 等连接词用得恰当。',
      '时态基本正确，还主动用上了课本里的新短语，值得表扬。',
      '例子来自自己的生活，真实具体，结尾一句很有感染力。',
    ],
    advice: [
      '注意第三人称单数和名词复数，写完后专门检查一遍。',
      '可以把两个简单句用 because 或 so 连起来，让句子有变化。',
      '个别单词拼写有误，请对照旁批订正，并各造一个句子。',
      '试着用 I believe 或 In my opinion 代替重复出现的 I think。',
    ],
  },
}

/** A score and a comment that belong together; the same number always gives the same ones. */
export function judge(language: EssayLanguage, number: bigint, fullScore: number | null) {
  const pick = <T>(list: T[]) => list[Number(number % BigInt(list.length))]
  const { share, opening } = pick(levels)
  const { strengths, advice } = remarks[language]
  return {
    userScore: fullScore && Math.round(fullScore * share * 2) / 2,
    overallComment: `${opening}${pick(strengths)}\n${pick(advice)}`,
  }
}
