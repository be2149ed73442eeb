import { computed, onScopeDispose, reactive, ref } from 'vue'
import {
  getQuestionGrades,
  getSemesters,
  getUnitQuestions,
  getUnits,
  type EssayQuestion,
  type QuestionGrade,
} from '@/api/questions/questions'
import { trackLatest } from '@/utils/page/trackLatest'

/** Senior high school has neither semesters nor units. */
const senior = 'SENIOR'

/** The official essay questions, by the unit of the textbook that they belong to. */
export function useUnitQuestions() {
  const chosen = reactive({ gradeName: '三年级', semester: '上册', unit: '一单元' })
  const offered = reactive({
    grades: [] as QuestionGrade[],
    semesters: [] as string[],
    units: [] as string[],
    questions: [] as EssayQuestion[],
  })
  const selected = ref<EssayQuestion>()
  /** Where to begin, until the teacher turns to another unit. */
  let wanted: EssayQuestion | undefined
  const status = ref<'loading' | 'failed' | 'loaded'>('loading')

  const codeOf = (name: string) =>
    offered.grades.find(({ gradeName }) => gradeName === name)?.grade ?? ''
  const isSenior = computed(() => codeOf(chosen.gradeName) === senior)

  const newRequest = trackLatest()
  onScopeDispose(newRequest)

  /**
   * Loads the options for the current choice. A value that is not offered falls back to the first.
   */
  async function load({ withQuestions = true } = {}) {
    const isLatest = newRequest()
    status.value = 'loading'
    try {
      if (!offered.grades.length) {
        const grades = listOf(await getQuestionGrades())
        if (!isLatest()) return
        offered.grades = grades
        if (grades.length) chosen.gradeName = grades[0].gradeName
      }
      const wantedGrade = offered.grades.find(({ grade }) => grade === wanted?.grade)
      if (wanted && wantedGrade) {
        chosen.gradeName = wantedGrade.gradeName
        chosen.semester = wanted.semester || chosen.semester
        chosen.unit = wanted.unit || chosen.unit
      }
      const grade = codeOf(chosen.gradeName)
      if (isSenior.value) Object.assign(chosen, { semester: '', unit: '' })

      const semesters = listOf(await getSemesters(grade))
      if (!isLatest()) return
      offered.semesters = semesters
      chosen.semester = existing(semesters, chosen.semester)

      const units = listOf(await getUnits({ grade, semester: chosen.semester }))
      if (!isLatest()) return
      offered.units = units
      chosen.unit = existing(units, chosen.unit)

      if (!withQuestions) return
      const { semester, unit } = chosen
      const questions = listOf(await getUnitQuestions({ grade, semester, unit }))
      if (!isLatest()) return
      offered.questions = questions
      const isWanted = ({ id }: EssayQuestion) => id === wanted?.id
      selected.value = questions.find(isWanted) ?? wanted ?? questions[0] ?? selected.value
      status.value = 'loaded'
    } catch (error) {
      console.warn(error)
      if (isLatest()) status.value = 'failed'
    }
  }

  /** Shows the question that was chosen before, if there is one, among those of its unit. */
  function begin(choice?: EssayQuestion) {
    wanted = choice
    return load()
  }

  function choose(choice: Partial<typeof chosen>) {
    Object.assign(chosen, choice)
    return begin()
  }

  return { chosen, offered, selected, status, isSenior, load, begin, choose }
}

/** The service may reply with null instead of an empty list. */
const listOf = <T>(reply: T[] | null): T[] => (Array.isArray(reply) ? reply : [])

const existing = (options: string[], wanted: string) =>
  options.length && !options.includes(wanted) ? options[0] : wanted
