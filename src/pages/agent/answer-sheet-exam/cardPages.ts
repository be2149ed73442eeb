import { computed, ref } from 'vue'
import type { AnswerCardTemplate, PagePreview } from '@/api/answerCards/examCards'

/** The place for one page of the card that is being photographed. */
export interface ExamPageSlot {
  /** From 1. */
  pageNo: number
  /** Path of the photo; empty until there is one. */
  photo: string
  /** Degrees by which the photo is turned; it stays as it was taken. */
  orientationAngle: number
}

/** 0 for anything but a positive number. */
function positiveWhole(value: unknown): number {
  const whole = Math.trunc(Number(value))
  return Number.isFinite(whole) && whole > 0 ? whole : 0
}

/** The largest of all counts that the card comes with. */
export function pageCountOf(template: AnswerCardTemplate, countInQuery: unknown): number {
  const { templateJson, pages, totalPages, pageCount } = template
  const lists = [templateJson?.pages, pages].map((list) => list?.length ?? 0)
  const counts = [templateJson?.totalPages, totalPages, pageCount, countInQuery].map(positiveWhole)
  return Math.max(1, ...lists, ...counts)
}

/** Quarter turns, from 0 to 270. */
export function normalizeOrientation(angle: unknown): number {
  if (typeof angle !== 'number' || !Number.isFinite(angle)) return 0
  return (((Math.round(angle / 90) % 4) + 4) % 4) * 90
}

/** The pages of one pupil's card, which are photographed in any order. */
export function useCardPages() {
  const slots = ref<ExamPageSlot[]>([])
  /** The page that the next photo is meant for. */
  const currentPage = ref(1)
  const filled = computed(() => slots.value.filter(({ photo }) => photo).length)
  const isComplete = computed(() => slots.value.length > 0 && filled.value === slots.value.length)

  const slotOf = (page: number) => slots.value.find(({ pageNo }) => pageNo === page)

  function buildPageSlots(count = slots.value.length) {
    slots.value = Array.from({ length: count }, (_, index) => emptySlot(index + 1))
    currentPage.value = 1
  }

  /** Puts a photo where the service has found it to belong. It is not taken when `isTaken` is false. */
  function placePhoto(photo: string, preview: PagePreview): { isTaken: boolean; notice: string } {
    const detected = Number(preview.pageNo || preview.detectedPageNo || currentPage.value)
    const isOnCard = detected >= 1 && detected <= slots.value.length
    const slot = slotOf(isOnCard ? detected : currentPage.value)
    if (!slot) return { isTaken: false, notice: '识别到的页码超出当前答题卡范围' }

    const { pageNo } = slot
    currentPage.value = pageNo
    if (slot.photo) return { isTaken: false, notice: `第${pageNo}页已经拍摄，请先删除原照片` }

    const angle = normalizeOrientation(preview.orientationAngle)
    Object.assign(slot, { photo, orientationAngle: angle })
    currentPage.value = slots.value.find((other) => !other.photo)?.pageNo ?? pageNo
    const turned = angle ? `（方向偏了${angle}°，已自动转正）` : ''
    return { isTaken: true, notice: `已采集第${pageNo}页${turned}` }
  }

  /** Returns the photo that was there. */
  function emptyPage(page: number): string {
    const slot = slotOf(page)
    const photo = slot?.photo ?? ''
    if (slot) Object.assign(slot, emptySlot(page))
    currentPage.value = page
    return photo
  }

  return { slots, currentPage, filled, isComplete, slotOf, buildPageSlots, placePhoto, emptyPage }
}

const emptySlot = (pageNo: number): ExamPageSlot => ({ pageNo, photo: '', orientationAngle: 0 })
