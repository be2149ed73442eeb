/*
 * Adds three classes of made-up pupils for one teacher, drawing their names from two lists.
 */
import { addClass } from '@service/school/classes'
import type { State, Teacher } from '@service/state'

const surnames = [...'王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗郑梁谢宋唐许韩冯邓曹彭曾肖田董']
const givenNames =
  '梓涵 一诺 浩宇 欣怡 子轩 雨桐 沐辰 思远 可馨 俊熙 诗涵 天佑 若曦 宇航 佳怡 明哲 语彤 奕辰 晨曦 嘉豪 乐瑶 睿 静雯 书瑶 子墨 星辰 婉清 泽洋 心悦 景行 安然 博文 依诺 亦凡 小满 知远 芷晴 承志 悦 家宁 霁'.split(
    ' ',
  )

const classes = [
  { name: '向日葵中队', grade: 'GRADE_4', classNum: '2班', size: 42 },
  { name: '小白杨中队', grade: 'GRADE_4', classNum: '5班', size: 38 },
  { name: '', grade: 'GRADE_5', classNum: '1班', size: 33 },
]

export function fillClasses(state: State, teacher: Teacher) {
  // Runs on through the classes, while studentNo starts again at 01 in each: the second class
  // begins at 42.
  let count = 0
  for (const { size, ...known } of classes) {
    const pupils = Array.from({ length: size }, (_, index) => ({
      name: pupilName(count++),
      studentNo: String(index + 1).padStart(2, '0'),
    }))
    addClass(state, { ...known, creatorId: teacher.id, pupils })
  }
}

/** The two lists have no common divisor, so that a name comes again only after all others. */
function pupilName(index: number): string {
  // Steps of 8 give neighbours different surnames: index 5 takes 40 % 35 = 5. The lists hold 35
  // and 41 entries, so names repeat after 1435.
  return surnames[(index * 8) % surnames.length] + givenNames[index % givenNames.length]
}
