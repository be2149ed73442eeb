/*
 * Defines the form of each agent and turns what a client sends into stored answers. `readAnswers`
 * first normalises every entry through `readAnswer`, then holds the result against `formOf` for
 * the same agent. Fields and answers are matched by position, not by title, so the order of the
 * fields is part of the contract with the client.
 */
import type { AgentFormAnswer, AgentFormField } from '@/api/agents/forms'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'

/**
 * The value of an option is its place: the first label gets 0, the second 1.
 */
const options = (...labels: string[]) => labels.map((label, value) => ({ label, value }))

const shortForm: AgentFormField[] = [
  { type: 'input', title: '主题', $required: true, info: '请输入主题' },
  { type: 'input', title: '补充要求', props: { type: 'textarea' }, info: '还有什么要求？' },
]

/** It has every widget, and each form in which the real service describes one. */
const lessonPlanForm: AgentFormField[] = [
  {
    type: 'radio',
    title: '年级',
    $required: 1,
    options: options('一年级', '二年级', '三年级', '四年级', '五年级', '六年级'),
  },
  { type: 'input', title: '课题', $required: true, info: '例如：观潮', props: null },
  { type: 'input', title: '课时', info: '例如：2课时', props: { type: 'text' } },
  {
    type: 'checkbox',
    title: '教学重点',
    $required: false,
    options: options('识字写字', '朗读背诵', '阅读理解', '口语交际', '写作练习'),
  },
  { type: 'input', title: '补充要求', info: '还有什么要求？', props: { type: 'textarea' } },
  { type: 'upload', title: '参考资料', props: { uploadType: 'file' } },
  { type: 'upload', title: '教材图片', props: { uploadType: 'img' } },
  // Only the version for computers shows it.
  { type: 'date', title: '上课日期', $required: true },
]

/**
 * Any id other than lessonPlan gets the short form, an unknown one too; nothing is refused here.
 */
export const formOf = (agentId: string) => (agentId === 'lessonPlan' ? lessonPlanForm : shortForm)

/**
 * What a chat keeps of one field. Text and files are separate, and a field may have either or
 * both.
 */
export interface FormAnswer {
  title: string
  content: string
  documents: Array<{ name: string; fileUrl: string }>
  pictures: Array<{ name: string; fileUrl: string }>
}

/** Refuses a form that lacks a required answer. */
export function readAnswers(agentId: string, sent: unknown): FormAnswer[] {
  const answers = listOf(sent).map((entry) => readAnswer(fieldsOf<AgentFormAnswer>(entry)))
  // Position decides: if only the entry for 年级 is sent, `answers[1]` is missing, counts as empty,
  // and the refusal names 课题.
  for (const [index, { title, $required, type }] of formOf(agentId).entries()) {
    const { content = '', documents = [], pictures = [] } = answers[index] ?? {}
    // A file or a picture alone is enough to answer a field.
    const isMissing = !content && !documents.length && !pictures.length
    // Dates are exempt although marked as required, since a client that doesn't show the field
    // can't fill it. `$required` may be true or 1, so it is tested for truth only.
    if ($required && type !== 'date' && isMissing) throw new Refusal(400, `请填写${title}`)
  }
  return answers
}

/**
 * Sorts files by the address they carry: `url` makes a document, `imgUrl` a picture without a
 * name. One with both lands in both lists, one with neither in none.
 */
function readAnswer({ title, content, fileList }: Record<keyof AgentFormAnswer, unknown>) {
  const files = listOf(fileList).map((file) => {
    const { name, url, imgUrl } = fieldsOf<{ name: string; url: string; imgUrl: string }>(file)
    return { name: text(name), url: text(url), imgUrl: text(imgUrl) }
  })
  return {
    title: text(title),
    content: text(content),
    documents: files.filter(({ url }) => url).map(({ name, url }) => ({ name, fileUrl: url })),
    pictures: files
      .filter(({ imgUrl }) => imgUrl)
      .map(({ imgUrl }) => ({ name: '', fileUrl: imgUrl })),
  }
}
