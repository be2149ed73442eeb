import type { SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { toShownFiles, type ShownFile } from '@/components/attachments/attachFiles'
import type { CommonHomeworkFormSnapshot } from '@/components/homework/pupilPreview/previewedForms'
import { commonHomeworkView } from '@/components/homework/pupilPreview/pupilView'
import { readSubmitType, submitTypeLabel } from '@/pages/homework/common/submitTypes'
import { formatTime } from '@/utils/text/time'

/** A homework that the teacher reads, as its page shows it. */
export interface CommonHomework {
  name: string
  subject: string
  className: string
  publishTime: string
  deadline: string
  requirement: string
  /** As it was sent: read it with `readSubmitType`. */
  submitType: string
  /** It opens by itself later. */
  isScheduled: boolean
  totalNum: number
  files: ShownFile[]
}

export const noHomework: CommonHomework = {
  name: '',
  subject: '作业',
  className: '',
  publishTime: '',
  deadline: '',
  requirement: '暂无作业要求',
  submitType: '',
  isScheduled: false,
  totalNum: 0,
  files: [],
}

export const toCommonHomework = (homework: SmartGradingHomework): CommonHomework => ({
  name: homework.name || '',
  subject: homework.subject || noHomework.subject,
  className: homework.className || '',
  publishTime: formatTime(homework.publishTime || homework.createTime, 'YYYY-MM-DD HH:mm'),
  deadline: homework.deadline || '',
  requirement: homework.description || noHomework.requirement,
  submitType: String(homework.submitType ?? '').trim(),
  isScheduled: homework.publishStatus === 'Un_Publish',
  totalNum: homework.totalNum ?? 0,
  files: toShownFiles(homework.attachFiles, '附件'),
})

/** A homework that isn't published yet. */
export function previewedHomework(form: CommonHomeworkFormSnapshot): CommonHomework {
  const { title, className, deadline, requirement, attachments } = commonHomeworkView(form)
  return {
    ...noHomework,
    name: title,
    className,
    deadline,
    requirement,
    publishTime: form.config?.publishTime || '立即发布',
    files: attachments,
  }
}

/** Why a teacher cannot hand in this homework for a pupil; undefined when she can. */
export function refusalToHandIn(homework: CommonHomework): string | undefined {
  if (homework.isScheduled) return '该任务在定时发布前暂无法提交'
  const type = readSubmitType(homework.submitType)
  if (type === 'IMAGE' || type === 'UNLIMITED') return
  const label = type ? submitTypeLabel(type) : homework.submitType === 'TEXT' ? '文本' : '当前'
  return `${label}作业暂不支持提交`
}

/** What the teacher pastes into the parents' chat. Pupils without a name count, too. */
export function missingNamesText(title: string, pupils: Array<{ studentName: string }>): string {
  const line = '-'.repeat(29)
  const names = pupils.map(({ studentName }) => studentName).filter(Boolean)
  return [
    `【作业通知-${title}】`,
    line,
    `有以下${pupils.length}位成员未提交：`,
    names.join('、'),
    line,
    '请前往“GradwynAI伴学”小程序完成作业提交',
  ].join('\n')
}
