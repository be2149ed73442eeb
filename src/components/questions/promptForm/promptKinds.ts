import type { EssayLanguage, QuestionType } from '@/api/questions/questions'

export interface PromptKind {
  label: string
  /** The only language that has it. */
  subject?: EssayLanguage
  /** `questionTypeName` once the kind is chosen. */
  title: string
  /** The teacher types the title. */
  titleField?: { placeholder: string; missing: string }
  /** Fills an empty title field when it is tapped. */
  blank?: string
  /** It has no writing style. */
  isPlain?: boolean
}

/** In the order of their tabs. */
export const promptKinds: Record<QuestionType, PromptKind> = {
  Open_Prompt: { label: '题目自拟', title: '题目自拟' },
  Full_Prompt: {
    label: '全命题',
    subject: 'Chinese',
    title: '',
    titleField: { placeholder: '请填写命题作文题目', missing: '请输入命题作文题目' },
  },
  Semi_Prompt: {
    label: '半命题',
    subject: 'Chinese',
    title: '',
    titleField: {
      placeholder: '半命题要求题目名称，如：今天真___',
      missing: '请输入半命题作文题目',
    },
    blank: '_______',
  },
  Short_Practice: { label: '小练笔', subject: 'Chinese', title: '小练笔', isPlain: true },
  Picture_Talk: {
    label: '看图写话',
    subject: 'Chinese',
    title: '看图写话',
    titleField: { placeholder: '请填写作文题目名称', missing: '请输入看图写话作文题目' },
  },
  Continue_Writing: { label: '读后续写', subject: 'English', title: '', isPlain: true },
}

export const kindsOf = (subject: EssayLanguage) =>
  (Object.keys(promptKinds) as QuestionType[]).filter(
    (type) => (promptKinds[type].subject ?? subject) === subject,
  )
