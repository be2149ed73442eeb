/*
 * Fills the state with sample batches for one teacher, dated back from the clock's present time.
 * The older ones get their final statuses set by hand, while the recent ones are handed to grading
 * runs that share one state and clock.
 */
import type { Clock } from '@service/core/clock'
import type { State, Teacher } from '@service/state'
import { startGrading } from '@service/areas/essays/grading'
import { addBatch } from '@service/areas/essays/records'
import { isAnEssay, smartGrader, wordGrader } from '@service/school/works/exercises'
import { gradeInTurn } from '@service/school/works/grading'
import { newEssays } from '@service/areas/essays/samples'
import { addSmart, addWords, smartExercises, wordExercises, type HandedIn } from './exercises'

const minute = 60_000
const day = 24 * 60 * minute
/** Long enough for whoever has just started the service to see the grading go on. */
const slowly = 15_000

/** Batches of every kind that have just been handed in, and of earlier days with failed works. */
export function fillBatches(state: State, clock: Clock, { id: teacherId }: Teacher) {
  // The age is in milliseconds: `8 * day` is 691,200,000 before now. Names are split at single
  // spaces, so a double space would yield an empty name.
  const from = (age: number, names: string): HandedIn => ({
    teacherId,
    time: clock.now() - age,
    names: names.split(' '),
  })
  const { dictation, pinyin, english } = wordExercises
  const { reading, poems } = smartExercises

  addWords(state, english, from(8 * day, '孙依诺 罗亦凡 冯小满'))
  // The second work is skipped and keeps the status it was added with.
  const [checked, , unreadable] = addWords(
    state,
    pinyin,
    from(4 * day, '黄泽洋 胡心悦 谢景行 彭安然'),
  )
  checked.status = 'Checked'
  unreadable.status = 'CorrectFailed'

  addSmart(state, poems, from(7 * day, '宋语彤 曾奕辰 陈晨曦'), undefined, 'NO_SCORE')
  const [, , essay, blurred] = addSmart(
    state,
    reading,
    from(day, '朱沐辰 梁思远 董宇航 赵佳怡 郭明哲'),
  )
  // Two failures of different shape: the first gets its result with a message for the teacher
  // here, the second whatever the grader's own `fail` leaves. `fail` is optional in a grader,
  // hence the assertion.
  essay.status = blurred.status = 'CorrectFailed'
  essay.correctResult = { failure_reason: { teacher_message: isAnEssay } }
  smartGrader.fail!(blurred)

  const service = { state, clock }
  const words = addWords(state, dictation, from(20 * minute, '马嘉豪 郑乐瑶 邓睿 李静雯 周书瑶'))
  // The first two works stay out of the run and remain as they were added.
  gradeInTurn(service, words.slice(2), wordGrader, slowly)
  const pages = addSmart(state, reading, from(12 * minute, '林子墨 许星辰 田婉清 刘博文'))
  gradeInTurn(service, pages.slice(1), smartGrader, slowly)

  const standard = { grade: 'GRADE_7', score: 50 }
  // The first essay is split off so that the run below, which gets only the others, doesn't
  // include the failed one.
  const [failed, ...essays] = addBatch(
    service,
    clock.now() - 3 * minute,
    { teacherId, subject: 'Chinese', standard, fingerprint: '' },
    newEssays(state, ['lastFerry', 'uselessThings', 'oddDeskmate']),
  )
  failed.status = 'CorrectFailed'
  startGrading(service, essays, standard, slowly)
}
