import { ref, shallowRef } from 'vue'
import {
  getScanClasses,
  getScanPupils,
  getScanResults,
  getSheetExam,
  recognizeSheet,
  type StoredScan,
} from '@/api/answerCards/answerSheets'
import { getAnswerCardToken } from '@/api/answerCards/answerCardToken'
import type { ClassRecord } from '@/api/classes/classes'
import { failureCode } from '@/api/failure'
import { requireList } from '@/utils/lists/listReplies'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { rosterOf, type ScanRosterEntry } from './roster'
import { sheetExamOf, type SheetExam } from './sheetExam'

/** Loads the exam and who sits it. Without both, a card could go to the wrong pupil. */
export function useScanExam(examId: string) {
  /** Set once everything is there that scanning needs. */
  const exam = shallowRef<SheetExam>()
  const roster = shallowRef<ScanRosterEntry[]>([])
  const classList = shallowRef<ClassRecord[]>([])
  /** What was scanned before. */
  const history = shallowRef<StoredScan[]>([])
  const failure = ref('')

  async function loadExamForScan() {
    failure.value = ''
    try {
      if (!examId) throw new Error('参数错误')
      const token = await getAnswerCardToken().catch(() => '')
      if (!token) throw new Error('登录凭证无效')
      // Wakes the recognition, so that the first sheet is read sooner.
      recognizeSheet({ image: '', examId, examConfig: {} }).catch(() => {})
      await loadExam()
    } catch (error) {
      failure.value = (error as Error).message
      return
    }
    // The details work without these.
    loadClasses(exam.value!.classIds).catch(console.warn)
    loadHistory().catch(console.warn)
  }

  async function loadExam() {
    const reply = await getSheetExam(examId).catch(() => {
      throw new Error('加载失败')
    })
    if (reply.code !== 200 || !reply.data) throw new Error('获取考试信息失败')
    const record = sheetExamOf(reply.data)
    await loadRoster(record)
    exam.value = record
  }

  /** The key may have been corrected elsewhere, and a number may have become another pupil's. */
  reloadWhenOutdated(() => exam.value && loadExam().catch(console.warn))

  async function loadRoster({ classIds }: SheetExam) {
    const classes = await Promise.all(classIds.map(loadPupils))
    roster.value = classes.flat()
  }

  const loadPupils = async (classId: string) => {
    try {
      return rosterOf(classId, requireList(await getScanPupils(classId)))
    } catch (error) {
      // The service has no such class any more.
      if (failureCode(error) !== undefined) return []
      throw new Error('学生名单加载失败')
    }
  }

  async function loadClasses(ids: string[]) {
    if (!ids.length) return
    const classes = requireList(await getScanClasses())
    classList.value = classes
      .map((record) => ({ ...record, id: String(record.id) }))
      .filter(({ id }) => ids.includes(id))
  }

  const loadHistory = async () =>
    void (history.value = requireList((await getScanResults(examId)).data))

  return { exam, roster, classList, history, failure, loadExamForScan }
}
