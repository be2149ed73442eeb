/*
 * Writes a page with the teacher's scanned homework: for each piece its class, how many works are
 * in, and a button to the scanner. The teacher comes from the query; without one no homework
 * passes the filter, and just the heading and the explanation are left.
 */
import { html, openButton, type WebPage } from '@service/core/webPages'
import { cardFields, submissionCounts } from '@service/school/homework/cards'
import { allHomework, maySeeHomework, type Homework } from '@service/school/homework/homework'
import { visitorOf } from '@service/school/sessions'
import { scanHomework, scanWorks } from './homework'

/** The app calls its function when the teacher has left the scanner that it opens. */
export const statisticsPage: WebPage = {
  path: '/homework-stats',
  title: '作业统计（占位页面）',
  write(service, _, query) {
    const { state } = service
    const teacher = visitorOf(service, query)
    const isHers = (homework: Homework) => teacher && maySeeHomework({ state, teacher }, homework)
    // The script stands after the buttons because it looks them up as soon as it runs. It adds
    // window.name there, since only the browser knows it.
    return html` <h1>作业统计</h1>
      <p>这里是开发用的占位页面。正式环境中，老师在这个网页里查看各班作业的提交情况。</p>
      ${allHomework(state)
        .filter((homework) => homework.kind === scanHomework.name && isHers(homework))
        .map((homework) => {
          const { submitNum, totalNum } = submissionCounts(state, homework, scanWorks)
          return html` <h2>${homework.name}</h2>
            <p>${cardFields(state, homework).className}，已交 ${submitNum}/${totalNum}</p>
            <p>${openButton('扫码统计', `/pages/agent/hw-stats/scan?id=${homework.id}`)}</p>`
        })}
      <script>
        window.__gdwHomeworkStatsScanComplete = () => location.reload()
        for (const button of document.querySelectorAll('button')) {
          button.value += '&sourceWebviewId=' + window.name
        }
      </script>`
  },
}
