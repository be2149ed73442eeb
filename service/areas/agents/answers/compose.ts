/*
 * Writes answers as Markdown from fixed templates, without state or chance: the same input and
 * version give the same text. A form becomes a heading, a table and lesson plans; a typed question
 * is quoted above fixed advice.
 */
import type { FormAnswer } from '@service/areas/agents/forms'

const notice = '> 示例回答：由本地服务按规则写成，不是 AI 生成的内容。'

/** The first answer: the form as a table, and a plan for each lesson that it asks for. */
export function answerForm(toolName: string, form: FormAnswer[], version: number): string {
  // Entries without content get no row, but their files still count below.
  const given = form.filter(({ content }) => content)
  const topic = given.find(({ title }) => /课题|主题/.test(title))?.content ?? toolName
  // parseInt reads leading digits: “2课时” gives 2, while “两课时” gives NaN and falls back to 1, as do
  // 0 and a missing entry.
  const lessons = parseInt(given.find(({ title }) => title === '课时')?.content ?? '') || 1
  const files = form.flatMap(({ documents }) => documents).map(({ name }) => `《${name}》`)
  return [
    `## ${toolName}：${topic}${versionNote(version)}`,
    notice,
    table(['项目', '你的要求'], ...given.map(({ title, content }) => [title, content])),
    files.length ? `**参考资料：**${files.join('、')}` : '',
    ...Array.from({ length: lessons }, (_, index) => planLesson(topic, index + 1)),
  ]
    .filter(Boolean)
    .join('\n\n')
}

const planLesson = (topic: string, lesson: number) =>
  [
    `### 第${lesson}课时`,
    `**教学目标：**读懂“${topic}”，能用自己的话讲给同桌听，并说出最喜欢的一处和理由。`,
    table(
      ['环节', '时间', '活动'],
      ['导入', '5分钟', `看图猜一猜，引出“${topic}”`],
      ['新授', '20分钟', '默读圈画，小组交流，<br>每组派一位同学汇报'],
      ['练习', '10分钟', '完成练习第1、2题，同桌互查'],
      ['小结', '5分钟', '用三个词概括这节课的收获'],
    ),
    '1. 课前请同学们准备一张和课题有关的图片。\n2. 讨论时留意平时不爱发言的孩子。\n3. 作业：把今天学到的讲给家里人听。',
  ].join('\n\n')

/** The answer to a message that the teacher has typed. */
export const answerQuestion = (question: string, version: number) =>
  [
    notice,
    `你说的是：**“${question.replace(/\s+/g, ' ')}”**${versionNote(version)}`,
    '- 先定一个小目标，一节课只解决一个问题。\n- 给学生留出说话的时间。\n- 最后用一句话收尾。',
  ].join('\n\n')

const versionNote = (version: number) => (version > 1 ? `（第${version}稿）` : '')

/**
 * The first row is the header, so at least one is required; Markdown needs the row of dashes after
 * it.
 */
const table = (...rows: string[][]) =>
  [rows[0], rows[0].map(() => '---'), ...rows.slice(1)]
    .map((cells) => `| ${cells.map(inCell).join(' | ')} |`)
    .join('\n')

/**
 * A bare | would end the cell and a line break would end the row.
 */
const inCell = (text: string) => text.replaceAll('|', '\\|').replaceAll('\n', '<br>')
