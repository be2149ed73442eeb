import type {
  HomeworkPupil,
  HomeworkSubmitInfo,
  PupilFilter,
  PupilOrder,
  PupilSearch,
} from '@/api/homework/homework'
import type { AnswerImage } from '@/api/essays/essays'
import type { Fields } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import type { Table } from '@service/core/tables'
import { pupils, pupilsOf, type Pupil } from '@service/school/classes'
import { submissionCounts } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { takeGradings } from '@service/school/quota'
import type { TeacherCall } from '@service/school/route'
import { findPage } from './pages'
import { worksIn, type Work } from './works'

/** What the teacher hands in for one pupil. */
export interface HandIn {
  pupil: Pupil
  pages: AnswerImage[]
}

/** Why a pupil's work can't be taken in. */
export interface Obstacle {
  reason: 'handedIn' | 'noFirstDraft'
  message: string
}

/** How pupils' works are taken in for one kind of homework. */
export interface Intake<Item extends Work = Work> {
  works: Table<Item>
  /** Adds a pupil's work. */
  add(call: TeacherCall, homework: Homework, handIn: HandIn): Item
  pagesOf(work: Item): AnswerImage[]
  grade(call: TeacherCall, homework: Homework, works: Item[]): void
  /** A rule of this kind alone. */
  obstacle?(state: State, homework: Homework, pupil: Pupil): Obstacle | undefined
}

export interface PupilWork<Item extends Work = Work> {
  pupil: Pupil
  /** None: not handed in. */
  work?: Item
}

/** The roster as it is today, with what each pupil has handed in. */
export function worksByPupil<Item extends Work>(
  state: State,
  { id, classId }: Homework,
  table: Table<Item>,
): Array<PupilWork<Item>> {
  const works = worksIn(state, table, { homeworkId: id })
  return pupilsOf(state, classId).map((pupil) => ({
    pupil,
    work: works.find(({ pupilId }) => pupilId === pupil.id),
  }))
}

/** The service imports no values from the app; the types keep both equal. */
const filters: typeof PupilFilter = { all: 0, notSubmitted: 1, submitted: 2 }
const orders: typeof PupilOrder = { roster: 0, number: 1, name: 2 }

function inOrder(one: Pupil, other: Pupil, order: unknown): number {
  if (order === orders.number) {
    return one.studentNo.localeCompare(other.studentNo, 'zh-CN', { numeric: true })
  }
  return order === orders.name ? one.name.localeCompare(other.name, 'zh-CN') : 0
}

/** The pupils that a request lists. Those of the class who are not among them still count. */
export function submitInfoOf<Item extends Work>(
  state: State,
  homework: Homework,
  table: Table<Item>,
  { studentName, type, sortType }: Fields<Partial<PupilSearch>>,
  scoreOf: (work: Item) => number | null,
): HomeworkSubmitInfo {
  const keyword = text(studentName).trim()
  const { submitNum, unSubmitNum, submitRate } = submissionCounts(state, homework, table)
  const students = worksByPupil(state, homework, table)
    .filter(({ pupil: { name, studentNo } }) => name.includes(keyword) || studentNo === keyword)
    .filter(({ work }) => (Number(type) === filters.notSubmitted ? !work : true))
    .filter(({ work }) => (Number(type) === filters.submitted ? work : true))
    .sort((one, other) => inOrder(one.pupil, other.pupil, sortType))
    .map(({ pupil, work }) => toEntry(pupil, work && { ...work, score: scoreOf(work) }))
  return { students, submittedCount: submitNum, notSubmittedCount: unSubmitNum, submitRate }
}

function toEntry(
  { id, name, studentNo }: Pupil,
  work?: Work & { score: number | null },
): HomeworkPupil {
  if (!work) return { id, name, studentNo, answerId: null, status: 'UnSubmit' }
  const status = work.status as HomeworkPupil['status']
  return { id, name, studentNo, answerId: work.id, status, userScore: work.score }
}

export function obstacleFor(
  state: State,
  intake: Intake,
  homework: Homework,
  pupil: Pupil,
): Obstacle | undefined {
  const hasHandedIn = worksIn(state, intake.works, { homeworkId: homework.id }).some(
    ({ pupilId }) => pupilId === pupil.id,
  )
  if (hasHandedIn) return { reason: 'handedIn', message: `${pupil.name}已提交过作业` }
  return intake.obstacle?.(state, homework, pupil)
}

/** Hands in the works of several pupils, or of none if one of them can't be taken. */
export function takeIn(call: TeacherCall, intake: Intake, homework: Homework, handIns: HandIn[]) {
  for (const { pupil } of handIns) {
    const obstacle = intake.obstacle?.(call.state, homework, pupil)
    if (obstacle) throw new Refusal(400, obstacle.message)
  }
  takeGradings(call, handIns.length)
  begin(call, intake, homework, handIns)
}

/** Grades what is handed in. Further pages of a pupil join those that came before. */
export function begin(call: TeacherCall, intake: Intake, homework: Homework, handIns: HandIn[]) {
  const before = worksIn(call.state, intake.works, { homeworkId: homework.id })
  const works = handIns.map((handIn) => {
    const work = before.find(({ pupilId }) => pupilId === handIn.pupil.id)
    if (!work) return intake.add(call, homework, handIn)
    intake.pagesOf(work).push(...handIn.pages)
    return work
  })
  intake.grade(call, homework, works)
}

export function findPupil({ state }: TeacherCall, { classId }: Homework, id: unknown): Pupil {
  const pupil = pupils(state).get(text(id))
  if (pupil?.classId !== classId) throw new Refusal(1002, '学生不存在或已被删除')
  return pupil
}

/** One pupil's pages as a request has them. */
export function readHandIn(
  call: TeacherCall,
  homework: Homework,
  { studentId, userImgAnswerList }: { studentId?: unknown; userImgAnswerList?: unknown },
): HandIn {
  const pupil = findPupil(call, homework, studentId)
  const pages = listOf(userImgAnswerList).map((page) => {
    const found = findPage(call, text(fieldsOf<AnswerImage>(page).imgUrl))
    if (!found) throw new Refusal(400, '图片无法读取，请重新上传')
    return found
  })
  if (!pages.length) throw new Refusal(400, '请上传图片')
  return { pupil, pages }
}
