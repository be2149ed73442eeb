import { computed, onScopeDispose, ref, shallowReactive, watch, type Ref } from 'vue'
import {
  saveScanResult,
  type AnswerSheetScanResult,
  type SavedResult,
  type StoredScan,
} from '@/api/answerCards/answerSheets'
import { byNumber, scanRecordKey, type ScanRosterEntry } from './roster'
import type { SheetExam } from './sheetExam'
import type { RecognizeReply } from './useRecognitionQueue'

export interface ScanNotice {
  /** The card that was filed; none after a failure. */
  card?: { name: string; studentNo: string; score: number }
  failure?: string
}

const noticeTime = 3000

/** Files what was recognised under its pupil. */
export function useScanResults(
  exam: Ref<SheetExam | undefined>,
  roster: Ref<ScanRosterEntry[]>,
  history: Ref<StoredScan[]>,
) {
  /** One for each pupil, the newest first. */
  const scannedList = shallowReactive<StoredScan[]>([])
  const pupils = computed(() => byNumber(roster.value))
  const saving = ref(0)
  const notice = ref<ScanNotice>()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  watch(history, (records) => {
    const keys = new Set(scannedList.map(scanRecordKey))
    for (const record of records) {
      const key = scanRecordKey(record)
      if (key && !keys.has(key)) scannedList.push(record)
      keys.add(key)
    }
  })

  function show(next: ScanNotice) {
    notice.value = next
    clearTimeout(timer)
    timer = setTimeout(() => (notice.value = undefined), noticeTime)
  }
  const showScanFailure = (failure: string) => show({ failure })

  async function handleRecognizeResult({ code, data, message }: RecognizeReply) {
    if (code !== 200 || !data) return showScanFailure(message || '未识别')
    const studentNo = data.studentNo
    if (!studentNo) return showScanFailure('未识别到有效考号')
    const matches = pupils.value.get(studentNo) ?? []
    if (matches.length > 1) {
      return showScanFailure(
        `考号 ${studentNo} 对应多个班级学生，无法自动确认班级，请按班级分别处理`,
      )
    }
    if (!matches.length && roster.value.length) {
      return showScanFailure(`学生名单中不存在该考号: ${studentNo}`)
    }
    saving.value += 1
    await file(data, studentNo, matches[0]).finally(() => (saving.value -= 1))
  }

  async function file(data: AnswerSheetScanResult, studentNo: string, pupil?: ScanRosterEntry) {
    const { score, answers, imageUrl, originalImageUrl } = data
    const card = {
      studentNo,
      classId: pupil?.classId ?? null,
      studentId: pupil?.studentId ?? null,
      score: score ?? 0,
      answers: answers ?? {},
      imageUrl: imageUrl ?? '',
      originalImageUrl: originalImageUrl ?? '',
    }
    const name = pupil?.name ?? ''
    const reply = await saveScanResult({
      ...card,
      examId: exam.value!.id,
      studentName: name,
      conflictCheck: true,
    }).catch(() => undefined)
    if (reply?.code === 409) return showScanFailure(`考号 ${studentNo} 已有成绩，未覆盖`)
    if (reply?.code !== 200) return showScanFailure(`${name || studentNo} 入库失败，请重拍`)

    const saved = reply.data as SavedResult | null | undefined
    const entry = { ...card, id: saved?.id, name, score: saved?.score ?? card.score }
    const at = scannedList.findIndex((other) => scanRecordKey(other) === scanRecordKey(entry))
    if (at >= 0) scannedList.splice(at, 1)
    scannedList.unshift(entry)
    show({ card: { name, studentNo, score: entry.score } })
  }

  return { scannedList, saving, notice, handleRecognizeResult, showScanFailure }
}
