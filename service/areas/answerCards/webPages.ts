/*
 * Two development pages for exams with answer cards: a list of the visiting teacher's exams, and
 * the cards of one exam as pictures to scan. The list links to the cards by the exam's id, and
 * printedCards lays the pictures out.
 */
import { html, openButton, type WebPage } from '@service/core/webPages'
import { visitorOf } from '@service/school/sessions'
import { sheetExamsOf } from './exams'
import { sheetExams } from './records'
import { testCards } from './testCards'

/** For a teacher without a class. */
export const noExam = html`<p>创建班级后，这里会有一场可以扫描的考试。</p>`

export const examListPage: WebPage = {
  path: '/answer-cards',
  title: '答题卡（占位页面）',
  // Without a visitor the list is empty and noExam takes its place. The query is repeated in the
  // link to the multi-page exams, so a token in it goes along.
  write(service, _, query) {
    const teacher = visitorOf(service, query)
    const exams = teacher ? sheetExamsOf({ state: service.state, teacher }) : []
    return html` <h1>答题卡</h1>
      <p>这里是开发用的占位页面。正式环境中，老师在这个网页里管理考试。</p>
      <p><a href="/h5/exam-cards?${String(query)}">多页答题卡的考试</a></p>
      ${exams.length ? '' : noExam}
      ${exams.map(
        ({ id, title }) =>
          html` <h2>${title}</h2>
            <p>${openButton('扫描答题卡', `/pages/agent/answer-sheet/index?id=${id}`)}</p>
            <p><a href="/h5/answer-cards/${id}">测试用的答题卡</a></p>`,
      )}`
  },
}

export const testCardsPage: WebPage = {
  path: '/answer-cards/:id',
  title: '测试用的答题卡',
  // For an id without a stored exam the missing exam itself is returned, so no card is drawn.
  write(service, id) {
    const exam = sheetExams(service.state).get(id)
    return (
      exam &&
      printedCards(
        exam.title,
        testCards(service, exam).map(({ pupil, picture }) => ({
          name: `${pupil.studentNo} ${pupil.name}`,
          address: service.urlOf(picture),
        })),
      )
    )
  },
}

/**
 * Width and height tell the browser the proportions, so it can keep the space free until a picture
 * loads. The style then fits the picture to the page.
 */
export const printedCards = (title: string, pictures: Array<{ name: string; address: string }>) =>
  html` <h1>${title}</h1>
    <p>打印出来，或在另一块屏幕上打开，用手机扫描。</p>
    ${pictures.map(
      ({ name, address }) =>
        html`<img
          src="${address}"
          alt="${name}"
          width="1000"
          height="1414"
          loading="lazy"
          style="width: 100%; height: auto"
        />`,
    )}`
