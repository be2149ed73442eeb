/*
 * Builds the form of a new question from the editor's first values and from the grade and language
 * kept in the user's storage. `rememberDefaults` writes those two, and `newPrompt` reads them on
 * each call.
 */
import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'
import { userKey } from '@/platform/storage'
import type { PromptEditor } from './promptEditors'
import { toForm, type EditedQuestion, type PromptForm } from './promptForm'

/** What the teacher last wrote a question for. */
const gradeKey = userKey<string>('grade')
const subjectKey = userKey<EssayLanguage>('subject')

/**
 * An empty grade leaves the remembered one in place, while the language is overwritten each time.
 */
export function rememberDefaults({ grade, subject }: Pick<EditedQuestion, 'grade' | 'subject'>) {
  if (grade) gradeKey.set(grade)
  subjectKey.set(subject)
}

/** The form of a new question. Its own texts count, so they must be filled in. */
export function newPrompt(editor: PromptEditor, subject?: EssayLanguage | null): PromptForm {
  const question: EssayQuestion = {
    id: '',
    name: '',
    subject: subject || (subjectKey.get() ?? 'Chinese'),
    grade: gradeKey.get() ?? editor.firstGrade,
    gradeStr: '',
    style: 'Other',
    questionType: 'Open_Prompt',
    questionTypeName: editor.openTitle,
    isOfficial: false,
    correctRequest: editor.firstText,
    writingRequest: editor.firstText,
    wordNum: 300,
    wordNumMax: null,
    score: 30,
    cover: '',
    imgContent: '',
    opening: '',
    ending: '',
    headline: '',
    word: '',
    sampleEssay: '',
    paragraphBegin: { paragraphBeginList: [{ paragraphNo: 1, content: '' }] },
  }
  // `toForm` takes an empty text to mean that the service's own applies. With `ownQuestionEditor`
  // both texts begin as '', so without these overrides they would count as built in and could stay
  // empty.
  return { ...toForm(question, editor), isStandardBuiltIn: false, isTaskBuiltIn: false }
}
