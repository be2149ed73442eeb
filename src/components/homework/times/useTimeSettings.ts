import { reactive } from 'vue'
import { chooseAction, toast } from '@/platform/dialogs'
import {
  changeTimes,
  choosableTimes,
  chooseTime,
  publishAtOnce,
  timeToChoose,
  toggleDeadline,
  toggleReminder,
  type HomeworkTimes,
  type Moment,
  type TimeChange,
  type TimeKind,
} from './homeworkTimes'
import { atOnce } from './timeTexts'

/** What the rows of a form do that set its times, and the state of the picker that they share. */
export function useTimeSettings(
  times: () => HomeworkTimes,
  present: () => Moment,
  notices: Partial<Record<NonNullable<TimeChange['notice']>, string>> & {
    tooClose: string
    /** As the picker says it, if it does so in other words. */
    noChoice?: string
  },
) {
  const picker = reactive({
    show: false,
    kind: 'deadlineTime' as TimeKind,
    time: 0,
    min: 0,
    max: 0,
  })

  function apply({ changes, notice }: TimeChange) {
    Object.assign(times(), changes)
    if (notice) toast(notices[notice]!)
  }

  function pick(kind: TimeKind) {
    const moment = present()
    const span = choosableTimes(kind, times(), moment)
    if (!span || span.min === span.max) return toast(notices.noChoice ?? notices.tooClose)
    const time = timeToChoose(kind, times(), span, moment.now)
    Object.assign(picker, { show: true, kind, time, ...span })
  }

  return {
    picker,
    /** The deadline may have come near meanwhile. */
    refit: () => apply(changeTimes(times(), {}, present())),
    pick,
    choose: (time: number) => apply(chooseTime(times(), picker.kind, time, present())),
    switchDeadline: (on: boolean) => apply(toggleDeadline(times(), on, present())),
    switchReminder: (on: boolean) => apply(toggleReminder(times(), on, present())),
    /** `lock` says why the publish time can't be changed. */
    choosePublishing(lock?: string, proposed?: number) {
      if (lock) return toast(lock)
      return chooseAction({
        立即发布: () => apply(publishAtOnce(times(), present())),
        定时发布() {
          if (proposed && times().publishTime === atOnce) {
            apply(chooseTime(times(), 'publishTime', proposed, present()))
          }
          pick('publishTime')
        },
      })
    },
  }
}
