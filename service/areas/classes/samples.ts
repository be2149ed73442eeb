/*
 * Adds colleagues to two of the sample classes, and a further class that one of them owns and the
 * sample teacher has joined. It takes the teacher and the classes from sampleAccounts and
 * sampleClasses, and returns what it adds for others to use.
 */
import { defineSample } from '@service/core/samples'
import { addClass, classTeachers } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { sampleAccounts, sampleClasses } from '@service/school/samples'
import { addTeacher } from '@service/school/teachers'

/** Teachers who share classes with the sample teacher; none of them can sign in. */
export const sampleColleagues = defineSample((context) => {
  const { state } = context
  const { teacher } = sampleAccounts(context)
  const { sunflowers, poplars } = sampleClasses(context)
  // Writes the membership directly, without the checks of joinByPassword. That is how an empty or
  // unlisted subject can be stored below.
  const join = (classId: string, teacherId: string, subject: string) =>
    classTeachers(state).add({ classId, teacherId, subject })

  const math = addTeacher(state, {
    phone: '13800000011',
    nickName: '周敏',
    picture: '/cdn/inReplies/teacher.svg',
  })
  const english = addTeacher(state, { phone: '13800000012', nickName: '王海燕' })
  const unnamed = addTeacher(state, { phone: '13800000013', nickName: '' })
  join(sunflowers.id, math.id, 'Math')
  join(sunflowers.id, english.id, 'English')
  join(poplars.id, math.id, '')
  // The app's list of subjects lacks this one.
  join(poplars.id, unnamed.id, 'Calligraphy')

  const pupils = readRoster('程一帆 01\n姜雨萌 02\n沈知夏 03\n丁浩然 04\n叶舒然 05\n方子墨 06')
  const fields = { creatorId: math.id, name: '小蜜蜂中队', grade: 'GRADE_3', classNum: '3班' }
  const joined = addClass(state, fields, pupils)
  // The class belongs to the colleague, so the sample teacher appears in it as a co-teacher.
  join(joined.id, teacher.id, 'Chinese')
  return { math, english, unnamed, joined }
})
