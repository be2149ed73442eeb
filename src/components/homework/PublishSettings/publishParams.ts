import type { PublishParams } from '@/api/homework/homework'
import type { HomeworkTimes } from '@/components/homework/times/homeworkTimes'
import { atOnce } from '@/components/homework/times/timeTexts'
import { parseTime } from '@/utils/text/time'

type SentTimes = Omit<PublishParams, 'settings'>

/** What a record has of them. */
export type StoredParams = Partial<SentTimes> & {
  settings?: Partial<PublishParams['settings']> | null
}

/** What every homework has when classes are given it. */
export interface PublishedForm {
  name: string
  classIds: string[]
  publish: PublishParams
}

export const timesIn = (sent: Partial<SentTimes>): HomeworkTimes => ({
  publishTime: sent.publishTime || atOnce,
  deadlineTime: sent.deadline || '',
  reminderEnabled: Boolean(sent.remindTime),
  reminderTime: sent.remindTime || '',
})

export const timesToSend = (times: HomeworkTimes): SentTimes => ({
  publishTime: times.publishTime === atOnce ? null : times.publishTime,
  deadline: times.deadlineTime || null,
  remindTime: times.reminderTime || null,
})

/** Of a new homework, without a record. Settings that the app doesn't know stay. */
export const publishParamsOf = ({ settings, ...times }: StoredParams = {}): PublishParams => ({
  ...timesToSend(timesIn(times)),
  settings: {
    ...settings,
    enableHomeworkReward: Boolean(settings?.enableHomeworkReward),
    allowResubmit: Boolean(settings?.allowResubmit),
  },
})

/** Changed before the homework was published, the time would withdraw it from its pupils. */
export function keepPublished<Form extends Pick<PublishedForm, 'publish'>>(
  form: Form,
  { publishTime }: StoredParams,
): Form {
  const isPublished = !publishTime || parseTime(publishTime).isBefore(Date.now())
  if (!isPublished) return form
  return { ...form, publish: { ...form.publish, publishTime: publishTime || null } }
}
