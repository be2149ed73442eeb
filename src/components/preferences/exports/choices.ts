/* The choices of the export preferences, in the order of their lists. */

/** What is exported, as the texts of the form call it. */
export type ExportedWork = '作文' | '作业'

export const sortOrders = (work: ExportedWork) => [
  { value: 0, label: '上传先后', description: `先上传的${work}排在前面` },
  { value: 1, label: '学号小到大', description: '学号小的学生排在前面' },
  { value: 2, label: '姓名A-Z', description: '按学生姓名拼音首字母从 A 到 Z 排列' },
]

const namings = [
  { value: 0, number: '①', pupil: '学生姓名', pattern: '姓名' },
  { value: 1, number: '②', pupil: '学号 + 学生姓名', pattern: '学号_姓名' },
  { value: 2, number: '③', pupil: '班级名称 + 学生姓名', pattern: '班级_姓名' },
]

const sampleTitles = { 作文: '猜猜我是谁', 作业: '第三单元练习' }

/** Each way to name a file, with its pattern and the name that a sample pupil's file gets. */
export const namingStyles = (work: ExportedWork) =>
  namings.map(({ value, number, pupil, pattern }) => {
    const label = `${pupil} + ${work}题目`
    const filled = pattern.replace('学号', '001').replace('班级', '高三1班').replace('姓名', '李明')
    return {
      value,
      label,
      heading: `方式${number}：${label}`,
      pattern: `${pattern}_《${work}标题》.pdf`,
      example: `${filled}_《${sampleTitles[work]}》.pdf`,
    }
  })

export const pdfStyles = [
  { label: '横向三栏', value: 0 },
  { label: '横向两栏', value: 3 },
  { label: '竖向单栏', value: 1 },
  { label: '竖向双栏', value: 2 },
]

export const compareStyles = [
  { label: '独立对比', value: 0 },
  { label: '分栏对比', value: 1 },
]

export const marginNoteStyles = [
  { label: '原图视图', value: 0 },
  { label: '文字视图（更适合打印）', short: '文字视图', value: 1 },
]

export const scoreStyles = [
  { label: '评级', value: 0 },
  { label: '分数', value: 1 },
  { label: '分数 + 评级', value: 2 },
]

export const pupilInfoStyles = [
  { label: '正文', value: 0 },
  { label: '页眉', value: 1 },
]
