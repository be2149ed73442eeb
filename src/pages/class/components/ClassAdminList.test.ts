/*
 * Opens a class from the list and checks how the list follows what happens to it. Messages from
 * the settings page are applied to the articles already shown, while changes made through the
 * service make the list load again. The number and paths of the requests tell the two apart.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { saveClass } from '@/api/classes/classes'
import { removeClassTeacher } from '@/api/classes/teachers'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ClassAdminList from './ClassAdminList.vue'

it('follows what happens to a class on its settings page', async () => {
  await openTestPage('/pages/class/index')
  const grade = { grade: 'GRADE_3', gradeStr: '三年级', classNum: '3班' }
  const records = ['7', '8'].map((id) => ({ ...grade, id, name: `${id}号班`, isCreator: true }))
  const calls = stubService(() => ({ code: 200, data: { records, current: 1, pages: 1 } }))
  const list = mount(ClassAdminList)
  await flushPromises()
  await list.findAll('article')[1].trigger('click')
  await flushPromises()
  const settings = stack[stack.length - 1]
  expect(settings.address).toBe('/pages/class/classAdmin/index?classId=8')

  // The id is a number here and text in the list, and still has to match.
  settings.opener.emit('updateClassInfo', { ...grade, id: 8, name: '火箭班', classNum: '4班' })
  await flushPromises()
  expect(list.findAll('article')[1].get('header').text()).toContain('火箭班三年级4班')
  settings.opener.emit('deletedClass', { classId: 8 })
  await flushPromises()
  // One request so far, the first load: renaming and removing were done without asking the
  // service.
  expect([list.findAll('article').length, calls.length]).toEqual([1, 1])
  // Class 9 is not in the list, and this message leads to a second load.
  settings.opener.emit('deletedClass', { classId: '9' })
  await flushPromises()
  expect(calls).toHaveLength(2)

  // On the settings page, which says nothing of it.
  await removeClassTeacher('7', '1')
  await flushPromises()
  // On the settings page that a homework has opened.
  await saveClass('7', { ...records[0], studentNum: 40, name: '火箭班' })
  await flushPromises()
  // The first two loads are skipped. After them, each change is followed by one load of the list.
  expect(calls.slice(2).map(({ path }) => path)).toEqual([
    '/user/class/teacher/7/1',
    '/user/class/manage/classes',
    '/user/class/manage/7',
    '/user/class/manage/classes',
  ])
})
