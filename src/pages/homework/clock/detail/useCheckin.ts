import { computed, onScopeDispose, ref, watch, type Ref } from 'vue'
import { getCheckinDays, type CheckinDay } from '@/api/checkin/checkinRecords'
import { getCheckinTask, type CheckinTask } from '@/api/checkin/checkinTasks'
import { checkinPreviewKey } from '@/pages/homework/clock/checkinForm'
import { formIn } from '@/components/homework/pupilPreview/previewedForms'
import { toast } from '@/platform/dialogs'
import { decodeQueryValue, onPageReturn, usePage } from '@/platform/pages'
import { useSwitching } from '@/utils/page/useSwitching'
import { daysOnCard, dayToFollow, dayToShow } from './checkinDays'
import { previewedCheckin } from './previewedCheckin'
import { useDayPupils } from './useDayPupils'

/** A check-in task of one class, with its days. */
export interface Checkin {
  /** Empty for a preview. */
  id: string
  /** Missing when the page was opened without one. */
  task?: CheckinTask
  days: CheckinDay[]
}

/** The task that the page shows, or a preview of one that is not published yet. */
export function useCheckin(
  loader: Ref<{ reload(): Promise<void> } | null>,
  /** Pupils of the shown day are being picked, or commented on: it stays. */
  isPicking: () => boolean,
) {
  const { query, opener } = usePage<'pages/homework/clock/detail/index'>()
  const isPreview = query.previewMode === 'teacher'
  const checkin = ref<Checkin>()
  const pupils = useDayPupils()

  async function loadTask(id: string): Promise<Checkin> {
    if (!id) return { id, days: [] }
    const [task, days] = await Promise.all([getCheckinTask(id), getCheckinDays(id)])
    if (!task || !Object.keys(task).length) throw new Error('The reply has no task')
    // Here, because the page may have been left by now, or be loading once more.
    opener.emit('reload', { ...daysOnCard(days), ...task, id })
    return { id, task, days }
  }

  watch(checkin, (loaded, before) => {
    const { id, days } = loaded!
    if (isPreview) return pupils.showNobody(dayToShow(days))
    if (id !== before?.id) return pupils.show(id, dayToShow(days))
    const shownId = pupils.day?.id
    const day = isPicking() ? dayToShow(days, shownId) : dayToFollow(days, before.days, shownId)
    return pupils.show(id, day)
  })

  const reload = () => loader.value?.reload()
  // Comments, the rank board and the editor lie on top of this page.
  onPageReturn(() => isPreview || reload())

  if (isPreview) onScopeDispose(() => checkinPreviewKey.remove())

  const classes = computed(() => checkin.value?.task?.classTabs ?? [])
  const { load, activeIndex, nextIndex, isSwitching } = useSwitching({
    shownId: () => checkin.value?.id ?? decodeQueryValue(query.checkInId),
    ids: () => classes.value.map(({ checkInId }) => checkInId),
    refresh: reload,
  })

  return {
    isPreview,
    checkin,
    load: async () => (isPreview ? (checkin.value ?? readPreview()) : load(loadTask)),
    pupils,
    reload,
    /** The tasks that were published together, class by class. */
    classes,
    classIndex: activeIndex,
    nextClassIndex: nextIndex,
    isSwitching,
  }
}

function readPreview(): Checkin {
  const form = formIn(checkinPreviewKey.get())
  if (form) return previewedCheckin(form)
  toast('预览数据不存在')
  return { id: '', days: [] }
}
