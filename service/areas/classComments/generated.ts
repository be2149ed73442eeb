import type { State } from '@service/core/state'
import { pupilsOf, type SchoolClass } from '@service/school/classes'

const strengths = [
  '课堂上你总能听完别人的话再开口，这份耐心让大家愿意和你一起做事',
  '你的字一天比一天端正，本子翻开来就让人觉得清爽',
  '遇到难题你先画图再动笔，这个习惯会一直帮到你',
  '轮到你值日的时候，教室总是最亮堂的',
  '你读课文很有感情，同学们都听得入了神',
]
const wishes = [
  '新的学期，试着每天读二十分钟自己喜欢的书。',
  '希望你多举手，说错了也没关系。',
  '做完题再检查一遍，粗心就会越来越少。',
  '把运动坚持下去，身体好，学得才有劲。',
]

/** Composed by rule. Every other one greets its pupil, as the real ones sometimes do. */
export const writeComments = (state: State, { id }: SchoolClass) =>
  pupilsOf(state, id).map((pupil, index) => {
    const greeting = index % 2 ? '' : `${pupil.name}同学，`
    const text = `${strengths[index % strengths.length]}。${wishes[index % wishes.length]}`
    return { pupilId: pupil.id, content: `${greeting}${text}（示例评语）` }
  })
