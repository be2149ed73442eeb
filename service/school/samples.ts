import { day, localTime } from '@service/core/clock'
import { defineSample } from '@service/core/samples'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { addClass, pupilsOf, type SchoolClass } from './classes'
import type { Homework } from './homework/homework'
import { readReceipts } from './homework/readReceipts'
import { hashPassword } from './passwords'
import { addTeacher } from './teachers'
import { forHomework } from './works/works'

export const sampleTeacher = { phone: '13800000001', password: 'gradwyn123', nickName: '陈晓雨' }
/** Has no classes and no works, and has not yet chosen a stage and a subject. */
export const newTeacher = { phone: '13800000002', password: 'gradwyn123', nickName: '林静' }

/** The accounts of the two teachers above. */
export const sampleAccounts = defineSample(({ state }) => ({
  teacher: addTeacher(state, {
    ...sampleTeacher,
    password: hashPassword(sampleTeacher.password),
    identity: { stage: 'PRIMARY', subject: 'Chinese', role: 'TEACHER' },
  }),
  newTeacher: addTeacher(state, { ...newTeacher, password: hashPassword(newTeacher.password) }),
}))

const surnames = [...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗郑梁谢宋唐许韩冯邓曹彭曾肖田董']
const givenNames =
  '梓涵 一诺 浩宇 欣怡 子轩 雨桐 沐辰 思远 可馨 俊熙 诗涵 天佑 若曦 宇航 佳怡 明哲 语彤 奕辰 晨曦 嘉豪 乐瑶 睿 静雯 书瑶 子墨 星辰 婉清 泽洋 心悦 景行 安然 博文 依诺 亦凡 小满 知远 芷晴 承志 悦 家宁 霁'.split(
    ' ',
  )

/** The lengths of the two lists have no common divisor, so no name occurs twice. */
const pupilName = (index: number) =>
  surnames[(index * 8) % surnames.length] + givenNames[index % givenNames.length]

export const sampleClasses = defineSample((context) => {
  const creatorId = sampleAccounts(context).teacher.id
  let pupilCount = 0
  const add = (name: string, grade: string, classNum: string, size: number) => {
    const roster = Array.from({ length: size }, (_, index) => ({
      name: pupilName(pupilCount++),
      studentNo: String(index + 1).padStart(2, '0'),
    }))
    return addClass(context.state, { creatorId, name, grade, classNum }, roster)
  }
  return {
    sunflowers: add('向日葵中队', 'GRADE_4', '2班', 42),
    poplars: add('小白杨中队', 'GRADE_4', '5班', 38),
    /** Has no name. */
    fifthGrade: add('', 'GRADE_5', '1班', 33),
  }
})

/** The fields of a homework that the owner of the class gives. */
export const givenTo = ({ id, creatorId }: SchoolClass) => ({ classId: id, creatorId })

/** A local time so many days from now. */
export const inDays = ({ clock }: Context, days: number) => localTime(clock.now() + days * day)

const firstPupils = (state: State, { classId }: Homework, count: number) =>
  pupilsOf(state, classId).slice(0, count)

/** The `WorkPlace` fields for works that the first pupils of the roster hand in now. */
export const handedIn = ({ state, clock }: Context, homework: Homework, count: number) =>
  firstPupils(state, homework, count).map((pupil) => forHomework(clock, homework, pupil))

/** The parents of the first pupils of the roster have opened it. */
export function markAsRead({ state }: Context, homework: Homework, count: number) {
  for (const pupil of firstPupils(state, homework, count)) {
    const time = homework.createTime
    readReceipts(state).add({ homeworkId: homework.id, pupilId: pupil.id, time })
  }
}

/** Milliseconds for each work: long enough to watch the grading after the service has started. */
export const slowGrading = 15_000
