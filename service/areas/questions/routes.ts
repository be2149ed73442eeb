/*
 * Serves the essay questions that teachers wrote and the official ones from the textbooks. What a
 * teacher sends passes `readQuestion` before `saveQuestion` stores it. Lists are filtered by
 * `search` before `pageOf` cuts them, so the pages count the matches. The open routes lead from
 * grade to semester to unit to questions, and all of them rely on `unitQuestions`.
 */
import type { EssayQuestion, QuestionSearch } from '@/api/questions/questions'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { pageOf } from '@service/core/paging'
import { openRoute, route } from '@service/school/route'
import { officialQuestions, type OfficialQuestion } from './officialQuestions'
import { findOwnQuestion, findQuestion, ownQuestions, questionsOf, saveQuestion } from './records'
import { readQuestion } from './validation'

const path = '/user/question/info'

export const questionRoutes = [
  route('POST', `${path}/list`, (call) => pageOf(search(call, questionsOf(call)), call.body)),

  route('GET', `${path}/get/:id`, (call) => findQuestion(call, call.params.id)),

  route('POST', `${path}/save`, (call) => saveQuestion(call, readQuestion(call.body)).id),

  /** An official question can't be changed: the teacher gets a copy with the changes. */
  route('PUT', `${path}/update/:id`, (call) => {
    // The lookup comes first: it refuses an unknown id before the body is checked, and it supplies
    // the upper limit that `readQuestion` may have to keep.
    const stored = findQuestion(call, call.params.id)
    const changed = readQuestion(call.body, stored)
    // Called without an id, `saveQuestion` takes a new one, so the official question isn't
    // touched.
    if (stored.isOfficial) return saveQuestion(call, changed).id
    // Fields that the request leaves out keep their stored values, and the stored id makes this
    // replace the row.
    return saveQuestion(call, { ...stored, ...changed }, stored.id).id
  }),

  route('DELETE', `${path}/delete/:id`, (call) => {
    // `findOwnQuestion` throws for official questions and for those of other teachers, so the
    // deletion isn't reached for them.
    ownQuestions(call.state).delete(findOwnQuestion(call, call.params.id).id)
  }),

  route('POST', `${path}/official/list`, (call) =>
    pageOf(search(call, officialQuestions()), call.body),
  ),

  route('POST', `${path}/officialByGrade/list`, ({ body }) =>
    officialQuestions().filter(
      ({ grade, subject }) => grade === body.grade && (!body.subject || subject === body.subject),
    ),
  ),

  openRoute('POST', `${path}/grades`, () => {
    // The map keeps one entry for each grade, at the place where the grade first appeared, so the
    // order of the textbooks remains. `distinct` wouldn't do, because a set treats two equal pairs
    // as different objects.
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

function search<T extends EssayQuestion>({ body }: WithBody<QuestionSearch>, questions: T[]): T[] {
  // A blank keyword becomes empty, and every text includes the empty string, so it doesn't narrow
  // the list.
  const keyword = text(body.keyword).trim().toLowerCase()
  const subject = text(body.subject)
  return questions.filter(
    (question) =>
      (!subject || question.subject === subject) &&
      `${question.name}\n${question.writingRequest ?? ''}`.toLowerCase().includes(keyword),
  )
}

/** Only the Chinese textbooks are divided into units. */
function unitQuestions(book: { grade?: unknown; semester?: unknown; unit?: unknown }) {
  // Each field given is a condition, and `{}` sets none. A field that is present but undefined is
  // still compared, so it doesn't count as left out.
  const wanted = Object.entries(book) as Array<[keyof OfficialQuestion, unknown]>
  return officialQuestions().filter(
    (question) =>
      question.subject === 'Chinese' && wanted.every(([name, value]) => question[name] === value),
  )
}

/**
 * Empty names are dropped: a grade without units gets an empty list and not one blank choice.
 */
const distinct = (values: string[]) => [...new Set(values)].filter(Boolean)
