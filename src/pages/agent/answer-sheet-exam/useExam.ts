import { computed, ref, shallowRef } from 'vue'
import { getScanClasses, getScanPupils } from '@/api/answerCards/answerSheets'
import { getQuotaStatus, getTemplate, type QuotaStatus } from '@/api/answerCards/examCards'
import type { StudentRecord } from '@/api/classes/pupils'
import { failureCode } from '@/api/failure'
import { chooseAction, type Menu } from '@/platform/dialogs'
import { userKey } from '@/platform/storage'
import { requireList } from '@/utils/lists/listReplies'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import type { ExamRosterEntry } from './components/records/scanRecords'
import { showNotice } from './showNotice'

const chosenClassKeyOf = (examConfigId: string) => userKey<string>(`gdw:scan-class:${examConfigId}`)

/** A pupil as some replies have them. */
type Pupil = Partial<StudentRecord> & { studentName?: string | null; student_no?: string | null }

/** The exam whose cards are scanned: its classes, their pupils, and which class is being scanned. */
export function useExam(examConfigId: string) {
  const classIds = shallowRef<string[]>([])
  /** Empty while the service is to find the class of each card. */
  const chosenClassId = ref('')
  const roster = shallowRef<ExamRosterEntry[]>([])
  /** By number; empty where several pupils have it. */
  const rosterNames = shallowRef(new Map<string, string>())
  const classNames = shallowRef(new Map<string, string>())
  const quotaStatus = shallowRef<QuotaStatus>()
  const hasClasses = computed(() => classIds.value.length > 1)

  async function loadTemplate() {
    const template = await getTemplate(examConfigId)
    classIds.value = (template.classIds ?? []).map(String)
    chosenClassId.value = readChosenClass()
    return template
  }

  function readChosenClass(): string {
    const stored = chosenClassKeyOf(examConfigId).get() ?? ''
    return classIds.value.includes(stored) ? stored : ''
  }

  function saveChosenClass(classId: string) {
    const key = chosenClassKeyOf(examConfigId)
    if (classId) key.set(classId)
    else key.remove()
  }

  let loadedRosters: Promise<void> | undefined
  /**
   * Loads the pupils of all classes, unless that has worked. Until then nobody is known by a number,
   * as a pupil of a missing class may have the same.
   */
  const loadClassRosters = () =>
    (loadedRosters ??= requestRosters().catch((error) => {
      loadedRosters = undefined
      console.warn('[AnswerSheetExam] 班级名单加载失败', error)
    }))

  /** Meanwhile, a pupil may have joined, or a number may have become another pupil's. */
  function reloadClassRosters() {
    if (!loadedRosters) return
    loadedRosters = undefined
    void loadClassRosters()
  }
  reloadWhenOutdated(reloadClassRosters)

  async function requestRosters() {
    const names = new Map<string, string>()
    const entries: ExamRosterEntry[] = []
    const lists = await Promise.all(classIds.value.map(loadPupils))
    for (const [index, pupils] of lists.entries()) {
      const classId = classIds.value[index]
      for (const pupil of pupils) {
        const name = pupil.name || pupil.studentName || ''
        const studentNo = String(pupil.studentNo || pupil.student_no || '').trim()
        const studentId = String(pupil.id ?? '')
        const number = studentNo || studentId
        if (number) names.set(number, names.has(number) ? '' : name)
        if (!studentId) continue
        const key = `${classId}:${studentId}`
        entries.push({ key, studentId, studentNo, name: name || '未命名学生', classId })
      }
    }
    rosterNames.value = names
    roster.value = entries
    if (hasClasses.value) void loadClassNames()
  }

  async function loadPupils(classId: string): Promise<Pupil[]> {
    try {
      return requireList(await getScanPupils(classId))
    } catch (error) {
      // The service has no such class any more.
      if (failureCode(error) !== undefined) return []
      throw error
    }
  }

  async function loadClassNames() {
    try {
      const classes = requireList(await getScanClasses())
      classNames.value = new Map(classes.map(({ id, name }) => [String(id), name ?? '']))
    } catch (error) {
      console.warn('[AnswerSheetExam] 班级名称加载失败', error)
    }
  }

  async function loadQuotaStatus() {
    try {
      quotaStatus.value = await getQuotaStatus()
    } catch (error) {
      console.warn('[AnswerSheetExam] 今日批改次数加载失败', error)
    }
  }

  /** Classes have the same numbers: without the class, these don't tell whose card it is. */
  const needsClass = computed(() => {
    if (chosenClassId.value) return false
    const numbered = roster.value.filter(({ studentNo }) => studentNo)
    const classOf = new Map(numbered.map(({ studentNo, classId }) => [studentNo, classId]))
    return numbered.some(({ studentNo, classId }) => classOf.get(studentNo) !== classId)
  })

  const classLabel = (classId: string) =>
    classNames.value.get(classId) || `班级${classIds.value.indexOf(classId) + 1}`

  const chosenLabel = computed(() =>
    chosenClassId.value ? classLabel(chosenClassId.value) : '自动识别班级',
  )

  function pickScanClass() {
    const choose = (classId: string) => () => {
      chosenClassId.value = classId
      saveChosenClass(classId)
      showNotice(classId ? `当前扫描：${chosenLabel.value}` : '已切换为自动识别班级')
    }
    const menu: Menu = { 自动识别班级: choose('') }
    classIds.value.forEach((classId, index) => {
      const label = classLabel(classId)
      menu[label in menu ? `${label}（${index + 1}）` : label] = choose(classId)
    })
    return chooseAction(menu)
  }

  return {
    hasClasses,
    chosenClassId,
    chosenLabel,
    classNames,
    classLabel,
    needsClass,
    pickScanClass,
    roster,
    rosterNames,
    quotaStatus,
    loadTemplate,
    loadClassRosters,
    reloadClassRosters,
    loadQuotaStatus,
  }
}

export type Exam = ReturnType<typeof useExam>
