/*
 * Shows teachers and parents the web side of answer card exams. The list page finds the visiting
 * teacher's exams and builds buttons that open app pages, with what those need packed into their
 * query. The page of test cards draws the exam once for each pupil of its classes, and the report
 * page shows one scanned card. All of them read the same stored exams and submissions, and the
 * last two return nothing when what was asked for can't be shown.
 */
import { noExam, printedCards } from '@service/areas/answerCards/webPages'
import { fullScore } from '@service/areas/answerCards/scoring'
import { html, openButton, reportHtml, type WebPage } from '@service/core/webPages'
import { addFile } from '@service/core/storage'
import { classes, labelOfClass, pupilsOf, type Pupil } from '@service/school/classes'
import { visitorOf } from '@service/school/sessions'
import { cardExamsOf } from './exams'
import { cardExams, cardSubmissions } from './records'
import { drawPage } from './testCards'

/**
 * URLSearchParams escapes the values, so a whole address such as h5Url, or a class name in
 * Chinese, survives as one value of the query.
 */
const withQuery = (path: string, query: Record<string, string>) =>
  `${path}?${new URLSearchParams(query)}`

export const cardExamsPage: WebPage = {
  path: '/exam-cards',
  title: '考试答题卡（占位页面）',
  write(service, _, query) {
    const { state, urlOf } = service
    const teacher = visitorOf(service, query)
    // Without a known visitor the list is empty and the page shows noExam, instead of the exams of
    // everybody.
    const exams = teacher ? cardExamsOf({ state, teacher }) : []
    return html` <h1>考试答题卡</h1>
      <p>这里是开发用的占位页面。正式环境中，老师在这个网页里管理考试。</p>
      ${exams.length ? '' : noExam}
      ${exams.map(({ id, title, classIds }) => {
        const scan = withQuery('/pages/agent/answer-sheet-exam/index', {
          id,
          h5Url: urlOf('/h5/exam-report'),
        })
        const publishing = classIds.map((classId) => {
          const className = labelOfClass(classes(state).get(classId)!)
          const query = { examConfigId: id, classId, className }
          const address = withQuery('/pages/agent/answer-sheet-exam/publish', query)
          return html`<p>${openButton(`发给家长：${className}`, address)}</p>`
        })
        return html`<h2>${title}</h2>
          <p>${openButton('扫描整份答题卡', scan)}</p>
          ${publishing}
          <p><a href="/h5/exam-cards/${id}">测试用的答题卡</a></p>`
      })}`
  },
}

/** The last two have no pupil: a number of no roster, and none at all. */
export const printedExamPage: WebPage = {
  path: '/exam-cards/:id',
  title: '测试用的答题卡',
  write({ state, urlOf }, id) {
    const exam = cardExams(state).get(id)
    if (!exam) return
    const owners: Array<Partial<Pupil>> = [
      ...exam.classIds.flatMap((classId) => pupilsOf(state, classId)),
      { studentNo: '99' },
      {},
    ]
    // Pupils come first and pages second, so the pages of one card stay together: two owners with
    // two pages give 1, 2, 1, 2. The index counts from 0 but drawPage from 1, hence the + 1.
    // addFile gets a function that draws the page, not the picture itself.
    const pictures = owners.flatMap((pupil) =>
      exam.pages.map((_, index) => ({
        name: `${pupil.studentNo ?? ''} ${pupil.name ?? ''} 第${index + 1}页`,
        address: urlOf(addFile(state, { bytes: () => drawPage(exam, index + 1, pupil) }, 'png')),
      })),
    )
    return printedCards(exam.title, pictures)
  },
}

/** Only for the teacher whose session comes with the address. */
export const examReportPage: WebPage = {
  path: '/exam-report',
  title: '答题卡报告（占位页面）',
  write(service, _, query) {
    const teacher = visitorOf(service, query)
    const card = cardSubmissions(service.state).get(query.get('submissionId') ?? '')
    const exam = cardExams(service.state).get(card?.examId)
    // An unknown exam leaves undefined on the left, while query.get gives a string or null, so the
    // two always differ and exam is certain to exist after this line. A visitor without a session
    // fails the last comparison in the same way.
    if (!card || exam?.id !== query.get('examConfigId') || exam.teacherId !== teacher?.id) return
    const { studentName, studentNo, score, status } = card
    return reportHtml({
      title: exam.title,
      note: '这里是开发用的占位页面，成绩为示例。',
      parts: [
        { label: '学生', text: studentName || '未识别学生' },
        { label: '考号', text: studentNo || '未识别' },
        {
          label: '得分',
          text: status === 'success' ? `${score}/${fullScore(exam.pages.flat())}` : '--',
        },
      ],
    })
  },
}
