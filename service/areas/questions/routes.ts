import type { EssayQuestion } from '@/api/questions/questions'
import { labelOf } from '@service/school/dictionaries'
import { checkFullScore, checkLanguage } from '@service/areas/essays/standard'
import { text } from '@service/core/http/fields'
import { openRoute, Refusal, route, type TeacherCall } from '@service/core/http/router'
import { officialQuestions, type OfficialQuestion } from './officialQuestions'
import { addQuestion, findQuestion, ownQuestions, withLabels } from './records'
import { pageOf } from '@service/core/paging'

const path = '/user/question/info'

export const questionRoutes = [
  route('POST', `${path}/list`, (call) => pageOf(search(call, ownQuestions(call)), call.body)),

  route('GET', `${path}/get/:id`, (call) => findQuestion(call, call.params.id)),

  route('POST', `${path}/save`, (call) => addQuestion(call, readQuestion(call.body))),

  /** An official question stays as it is: the teacher gets a changed copy of her own. */
  route('PUT', `${path}/update/:id`, (call) => {
    const known = findQuestion(call, call.params.id)
    const question = readQuestion(call.body, known)
    if (known.isOfficial) return addQuestion(call, question)
    // A new record: essays keep the question as it was when they were graded.
    const own = ownQuestions(call)
    own[own.indexOf(known)] = { ...known, ...question, id: known.id }
    return known.id
  }),

  route('DELETE', `${path}/delete/:id`, (call) => {
    const own = ownQuestions(call)
    const index = own.findIndex(({ id }) => id === call.params.id)
    if (index < 0) throw new Refusal(1002, '题目不存在或已被删除')
    own.splice(index, 1)
  }),

  route('POST', `${path}/official/list`, (call) =>
    pageOf(search(call, officialQuestions()), call.body),
  ),

  route('POST', `${path}/officialByGrade/list`, (call) =>
    search(call, officialQuestions()).filter(({ grade }) => grade === call.body.grade),
  ),

  openRoute('POST', `${path}/grades`, () => {
    const grades = unitQuestions({}).map(({ grade, gradeStr }) => [grade, gradeStr] as const)
    return [...new Map(grades)].map(([grade, gradeName]) => ({ grade, gradeName }))
  }),

  openRoute('POST', `${path}/semesterByGrade`, ({ body }) =>
    distinct(unitQuestions({ grade: body.grade }).map(({ semester }) => semester)),
  ),

  openRoute('POST', `${path}/unitListBySemester`, ({ body: { grade, semester } }) =>
    distinct(unitQuestions({ grade, semester }).map(({ unit }) => unit)),
  ),

  openRoute('POST', `${path}/unitQuestion`, ({ body: { grade, semester, unit } }) =>
    unitQuestions({ grade, semester, unit }),
  ),
]

function search<T extends EssayQuestion>({ body }: TeacherCall, questions: T[]): T[] {
  const keyword = text(body.keyword).trim().toLowerCase()
  const subject = text(body.subject)
  return questions.filter(
    (question) =>
      (!subject || question.subject === subject) &&
      `${question.name}\n${question.writingRequest ?? ''}`.toLowerCase().includes(keyword),
  )
}

/** The Chinese textbooks alone are sorted by units; those of a grade without units have none. */
function unitQuestions(book: { grade?: unknown; semester?: unknown; unit?: unknown }) {
  const wanted = Object.entries(book) as Array<[keyof OfficialQuestion, unknown]>
  return officialQuestions().filter(
    (question) =>
      question.subject === 'Chinese' && wanted.every(([name, value]) => question[name] === value),
  )
}

const distinct = (values: string[]) => [...new Set(values)].filter(Boolean)

/** A question as a teacher sends it, with what the service adds. */
function readQuestion(body: Record<string, unknown>, known?: EssayQuestion): EssayQuestion {
  const { clearWordNumMax, ...fields } = body
  const name = text(body.name).trim()
  if (!name) throw new Refusal(400, '请输入作文名称')
  if (!labelOf('GradeEnum', text(body.grade))) throw new Refusal(400, '请选择写作年级')
  return withLabels({
    ...(fields as unknown as EssayQuestion),
    name,
    subject: checkLanguage(body.subject),
    score: checkFullScore(body.score),
    // An upper limit that the app doesn't know of stays; taking it away has to be said.
    wordNumMax: Number(body.wordNumMax) || (clearWordNumMax ? null : (known?.wordNumMax ?? null)),
    isOfficial: false,
  })
}
