/*
 * Serves a teacher's word questions over HTTP: listing, opening, saving, updating and deleting
 * them, and turning them into PDFs. The routes that depend on a form are generated from the keys
 * of `forms`, so a form added there gets its detail, save and update routes without a change here.
 * Routes that name a question by id look it up through `findWordQuestion` or `readableQuestion`
 * before they do anything with it. The PDF routes share `requestPdf`, which returns at once
 * whether or not the PDF is ready, so a client has to ask again until it is.
 */
import type {
  QuestionSearch,
  SheetForm,
  WordQuestionForm,
  WordQuestionForms,
  ZcQuestionItem,
} from '@/api/words/wordQuestions'
import type { WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { allHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'
import {
  addWordQuestion,
  findWordQuestion,
  isAbout,
  readableQuestion,
  forms,
  isRecorded,
  savePositions,
  typeNames,
  updateWordQuestion,
  wordQuestions,
  type WordQuestion,
} from './records'
import { requestPdf } from './sheetPdfs'

const path = '/user/zc/question'

export const questionRoutes = [
  route('POST', `${path}/page`, (call) => {
    // The list is filtered and sorted before it is cut into pages. Only the records of the
    // requested page go through `toItem`; the other fields of the page are passed on as they are.
    const { records, ...page } = pageOf(search(call), call.body)
    return { ...page, records: records.map(toItem) }
  }),

  route('POST', '/user/zc/v2/record/infoByQuesId/:quesId', (call) =>
    toItem(readableQuestion(call, call.params.quesId)),
  ),

  route('DELETE', `${path}/delete/:id`, (call) => {
    // The lookup comes first, so a refusal there leaves the homework untouched. Homework about the
    // question is deleted with it and would otherwise point to a question that is gone.
    const { id } = findWordQuestion(call, call.params.id)
    allHomework(call.state).deleteWhere(isAbout(id))
    wordQuestions(call.state).delete(id)
  }),

  ...(Object.keys(forms) as WordQuestionForm[]).flatMap((form) => [
    route('GET', `${path}/${form}/detail/:id`, (call) => {
      const { id, name, record, form: stored } = readableQuestion(call, call.params.id)
      // Each form has a record of its own shape, so a question opened under another form's path is
      // refused as if it did not exist.
      if (stored !== form) throw new Refusal(1002, '题目不存在或已被删除')
      // `id` and `name` come last, so they win over fields of the same name in the record. A form
      // without `derived` adds nothing, since spreading undefined is allowed.
      return { ...record, ...forms[form].derived?.(record), id, name } as never
    }),

    route('POST', `${path}/${form}/save`, (call) => {
      addWordQuestion(call, form, call.body as never)
    }),

    route('POST', `${path}/${form}/update/:id`, (call) => {
      updateWordQuestion(call, findWordQuestion(call, call.params.id, form), call.body)
    }),
  ]),

  ...(['pyWord', 'textBlank', 'english/translation'] satisfies SheetForm[]).map((form) =>
    route('POST', `${path}/${form}/update/location/updateLocation/:id`, (call) => {
      // The body is a whole sheet of this form, of which this route hands on everything to
      // `savePositions`.
      const sheet = call.body as unknown as WordQuestionForms[SheetForm]
      savePositions(findWordQuestion(call, call.params.id, form), sheet)
    }),
  ),

  route('GET', `${path}/pdf/:id/:kind`, (call) =>
    requestPdf(call, findWordQuestion(call, call.params.id), Number(call.params.kind)),
  ),

  route('GET', `${path}/pdfInfo/:id/:kind`, (call) => {
    const question = readableQuestion(call, call.params.id)
    const { pdfUrl } = requestPdf(call, question, Number(call.params.kind))
    // By now the printing has been started or is still running, so the same request succeeds
    // later.
    if (!pdfUrl) throw new Refusal(400, 'PDF生成中，请稍后再试')
    return { pdfUrl }
  }),

  /** Homework asks for nothing else, so it also starts them. */
  route('GET', `${path}/pdfStatus/:id`, (call) => ({
    status: requestPdf(call, readableQuestion(call, call.params.id), 0).status,
  })),

  ...(['dictation', 'english/dictation'] as const).map((form) =>
    route('GET', `${path}/${form}/generateStatus/:id`, (call) =>
      isRecorded(call, findWordQuestion(call, call.params.id, form)),
    ),
  ),
]

function search({ state, teacher, body }: TeacherCall & WithBody<QuestionSearch>): WordQuestion[] {
  const types = listOf(body.types)
  const name = text(body.name).trim().toLowerCase()
  // An empty list of types lets every type through, and an empty name matches every question,
  // because each string includes the empty one. Both sides are lowercased, so "Unit" finds "unit
  // 3".
  return wordQuestions(state)
    .filter(
      (question) =>
        question.teacherId === teacher.id &&
        (!types.length || types.includes(question.type)) &&
        question.name.toLowerCase().includes(name),
    )
    .sort(latestFirst)
}

/**
 * The subject is read from the prefix of the form: "english/dictation" gives English, "pyWord"
 * gives Chinese.
 */
const toItem = ({ id, name, type, form, createTime, teacherId }: WordQuestion): ZcQuestionItem => ({
  id,
  name,
  type,
  typeStr: typeNames[type],
  subject: form.startsWith('english/') ? 'English' : 'Chinese',
  createTime,
  userId: teacherId,
})
