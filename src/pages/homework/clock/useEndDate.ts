import { ref } from 'vue'
import { previewCheckinSchedule } from '@/api/checkin/checkinTasks'
import { failureMessage } from '@/api/failure'
import type { CheckinSchedule } from './checkinForm'
import { trackLatest } from '@/utils/page/trackLatest'
import { scheduleFault, scheduleRequest } from './schedule'

/** The last day of a schedule, which only the service can tell. The latest question counts. */
export function useEndDate(task?: { checkInId: string | null }) {
  /** Empty: not known. */
  const endDate = ref('')
  const isComputing = ref(false)
  const failure = ref('')
  const newRequest = trackLatest()

  /** Resolves to nothing when the schedule cannot be used, or the service doesn't answer. */
  async function compute(schedule: CheckinSchedule) {
    const isLatest = newRequest()
    const settle = (date = '', message = '') => {
      if (!isLatest()) return
      isComputing.value = false
      endDate.value = date
      failure.value = message
    }
    if (scheduleFault(schedule)) return void settle()
    isComputing.value = true
    try {
      const preview = await previewCheckinSchedule({ ...task, ...scheduleRequest(schedule) })
      settle(preview?.endDate ?? '')
      return preview
    } catch (error) {
      settle('', failureMessage(error, '排期计算失败'))
    }
  }

  return { endDate, isComputing, failure, compute }
}
