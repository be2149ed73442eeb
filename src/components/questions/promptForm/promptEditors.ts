import type { QuestionType } from '@/api/questions/questions'

/** What the editors of a homework's question and of the teacher's own questions do differently. */
export interface PromptEditor {
  /** The textbooks' questions have a tab of their own, where one of them can be chosen. */
  hasUnits: boolean
  /** The kinds whose title the teacher types. */
  titled: QuestionType[]
  /** `questionTypeName` of a question that leaves the title to the pupils. */
  openTitle: string | null
  /** What a new question begins with. */
  firstGrade: string
  firstText: string
  texts: {
    practice: string
    noWordRange: string
    opening: (number: number) => string
    openingsHint: string
  }
}

/** Stands for the service's own text until the teacher writes one. */
export const defaultText = '默认'

export const homeworkEditor: PromptEditor = {
  hasUnits: true,
  titled: ['Full_Prompt', 'Semi_Prompt'],
  openTitle: '题目自拟',
  firstGrade: 'GRADE_1',
  firstText: defaultText,
  texts: {
    practice: '小练笔题目内容',
    noWordRange: '默认不限，去设置',
    opening: (number) => `请输入第${number}个段落的固定开头语`,
    openingsHint: '提示：最多可添加5个段落开头',
  },
}

export const ownQuestionEditor: PromptEditor = {
  hasUnits: false,
  titled: ['Full_Prompt', 'Semi_Prompt', 'Picture_Talk'],
  openTitle: null,
  firstGrade: 'GRADE_3',
  firstText: '',
  texts: {
    practice: '小练笔题目',
    noWordRange: '去设置',
    opening: () => '请输入段落固定开头语',
    openingsHint: '提示：最多可添加5条内容',
  },
}
