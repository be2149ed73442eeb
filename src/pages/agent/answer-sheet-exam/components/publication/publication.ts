import type {
  ParentPublishState,
  PublishedSubmission,
  SubmissionState,
  VisibleConfig,
} from '@/api/answerCards/examPublication'
import type { StateTone } from '@/components/ui/StateTag.vue'
import type { ModalAnswer, ModalOptions } from '@/platform/dialogs'
import { cardsOfOnePupil } from '@/pages/agent/answer-sheet-exam/cardsOfOnePupil'

export const visibleParts = [
  { key: 'totalScore', label: '总分', hint: '得分与满分' },
  { key: 'questionScores', label: '逐题得分', hint: '每道题的得分和对错' },
  { key: 'annotatedImages', label: '批改标注图', hint: '带批改痕迹的答题卡' },
  { key: 'comments', label: '老师评语', hint: '作文评语和老师写的评语' },
  { key: 'classAverage', label: '班级平均分', hint: '不提供排名' },
] as const

export type VisibleChoice = Record<keyof VisibleConfig, boolean>

/** A part that the stored choice lacks is hidden; without any choice, parents see all but one. */
export function visibleConfigOf({ visibleConfig }: ParentPublishState): VisibleChoice {
  const isOn = (key: keyof VisibleConfig) =>
    visibleConfig ? visibleConfig[key] === true : key !== 'classAverage'
  return Object.fromEntries(visibleParts.map(({ key }) => [key, isOn(key)])) as VisibleChoice
}

const countOf = ({ counts }: ParentPublishState, ...states: SubmissionState[]) =>
  states.reduce((sum, state) => sum + (counts?.[state] ?? 0), 0)

export const publicationFigures = (state: ParentPublishState) => ({
  sent: countOf(state, 'published', 'viewed'),
  viewed: countOf(state, 'viewed'),
  notReady: countOf(state, 'pending_review', 'grading', 'failed', 'unassigned'),
  toReview: countOf(state, 'pending_review'),
  /** Their parents get the results by themselves, once these are there. */
  toFollow: countOf(state, 'pending_review', 'grading'),
  /** Their parents get nothing until the teacher has seen to them. */
  stuck: countOf(state, 'failed', 'unassigned'),
})

/** What the parents have got, and what not. */
export function publishedText(state: ParentPublishState): string {
  const { sent, toFollow, stuck } = publicationFigures(state)
  return [
    sent ? `已有 ${sent} 份发给家长。` : '还没有家长收到成绩。',
    stuck && `${stuck} 份待归类或需处理，请到扫描页的「明细」中查看。`,
    toFollow && `还有 ${toFollow} 份在批改或待复核，完成后会自动发给家长。`,
    sent && '可以把成绩分享到班级群提醒家长查看。',
  ]
    .filter(Boolean)
    .join('')
}

/** Failed cards go to nobody, and the pupils of unassigned ones are unknown. */
export const doubledSubmissions = ({ submissions }: ParentPublishState) =>
  cardsOfOnePupil(submissions ?? [], ({ state, studentNo, studentName }) =>
    !studentNo || state === 'failed' || state === 'unassigned' ? '' : `${studentNo} ${studentName}`,
  )

/** What the teacher is asked before the results go out, and which answer lets them. */
export function publishQuestions(state: ParentPublishState) {
  const questions: Array<ModalOptions & { publishes: ModalAnswer }> = []
  // Once the results are published, a card goes out after its grading, whatever she answers.
  const settled = ['published', 'viewed', state.published ? 'grading' : '']
  const unsent = [...doubledSubmissions(state)].filter(
    ({ state }) => !settled.includes(String(state)),
  )
  if (unsent.length) {
    const names = new Set(unsent.map(({ studentName, studentNo }) => studentName || studentNo))
    questions.push({
      title: '有学生对应多份答卷',
      content: `${[...names].join('、')}的家长会收到多份成绩，可能有同学填错了学号。请先到扫描页的「明细」中核对。`,
      // A hasty tap on the highlighted button sends nobody a classmate's result.
      confirmText: '先不发布',
      cancelText: '仍然发布',
      publishes: 'refused',
    })
  }
  const { toReview } = publicationFigures(state)
  if (toReview) {
    questions.push({
      title: `${toReview} 份答卷待复核`,
      content:
        '发布后家长会先看到 AI 批改的结果；之后复核改了分，家长那边会自动更新，不会再次通知。',
      confirmText: '一起发布',
      publishes: 'confirmed',
    })
  }
  return questions
}

const badges: Record<SubmissionState, { text: string; tone: StateTone }> = {
  viewed: { text: '已查看', tone: 'green' },
  published: { text: '已发送', tone: 'blue' },
  ready: { text: '待发布', tone: 'grey' },
  pending_review: { text: '待复核', tone: 'amber' },
  grading: { text: '批改中', tone: 'pale' },
  failed: { text: '需处理', tone: 'red' },
  unassigned: { text: '待归类', tone: 'red' },
}

/** None for a state that this version of the app doesn't know. */
export const submissionBadge = ({ state }: PublishedSubmission) =>
  state ? badges[state] : undefined

export function remindText({
  targetCount,
  successCount,
  skipCount,
}: {
  targetCount?: number | null
  successCount?: number | null
  skipCount?: number | null
}): string {
  if (!targetCount) return '家长都已查看'
  const skipped = skipCount ? `，${skipCount} 位未关注服务号` : ''
  return `已提醒 ${successCount ?? 0} 位家长${skipped}`
}
