/*
 * Records three essay homeworks for the seeded classes, then adds and grades the essays handed in
 * for them. The classes must be in the state before. Subject, grade and score come from the
 * official question of the same title, and the essays are tied to their homework by its id.
 */
import type { SchoolClass } from '@service/school/classes'
import { localTime, type Clock } from '@service/core/clock'
import { finish } from '@service/areas/essays/grading'
import { addEssays } from '@service/areas/essays/records'
import { officialQuestions } from '@service/areas/questions/officialQuestions'
import type { State } from '@service/state'
import { newEssays } from '@service/areas/essays/samples'

const day = 24 * 3600_000

interface Homework {
  title: string
  schoolClass: SchoolClass
  daysAgo: number
  /** In days from now; none: at once, or never. */
  publish?: number
  deadline?: number
  /** The names of the writings that were handed in. */
  handedIn?: string[]
}

/** Essays that classes were asked to write. */
export function fillEssayHomework(state: State, clock: Clock) {
  const [sunflowers, poplars, fifthGrade] = [...state.classes.values()]
  const homework: Homework[] = [
    {
      ...{ title: '一件难忘的事', schoolClass: sunflowers, daysAgo: 4 },
      handedIn: ['busRide', 'thirstyPlant'],
    },
    {
      ...{ title: '想对您说', schoolClass: fifthGrade, daysAgo: 14, deadline: -7 },
      handedIn: ['letterToDad'],
    },
    { title: '我的动物朋友', schoolClass: poplars, daysAgo: 0.5, publish: 1, deadline: 8 },
  ]
  for (const entry of homework) add(state, clock, entry)
}

function add(state: State, clock: Clock, { title, schoolClass, daysAgo, ...entry }: Homework) {
  const id = state.newId()
  const { creatorId } = schoolClass
  // The title must match a name exactly. An unknown one gives undefined, and the next line throws.
  const question = officialQuestions().find(({ name }) => name === title)!
  const { subject, grade, score } = question
  // Tests for undefined, not for falsy values, so 0 would mean now.
  const at = (days?: number) => (days === undefined ? null : localTime(clock.now() + days * day))
  state.homework.set(id, {
    ...{ id, creatorId, classId: schoolClass.id, name: title, subject, questionInfo: question },
    ...{ publishTime: at(entry.publish), deadline: at(entry.deadline), remindTime: null },
    settings: { enableHomeworkReward: false, allowResubmit: false },
    createTime: localTime(clock.now() - daysAgo * day),
  })
  const group = { teacherId: creatorId, subject, homeworkId: id }
  // Essays arrive a day after the homework was made: 4 days ago becomes 3. For the entry of half a
  // day ago this lies in the future, but it lists no essays.
  const time = clock.now() - (daysAgo - 1) * day
  const essays = addEssays({ state }, time, group, newEssays(state, entry.handedIn ?? []))
  essays.forEach((essay, index) => finish(state, essay, { question, grade: grade!, score }, index))
}
