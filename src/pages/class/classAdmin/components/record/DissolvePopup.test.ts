/*
 * Checks which typed text lets a class be dissolved, by looking for a DELETE call after the red
 * button is tapped.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openTestPage, stubService } from '@/testSupport'
import DissolvePopup from './DissolvePopup.vue'

const grade = { id: '7', grade: 'GRADE_5', studentNum: 33, gradeStr: '五年级', classNum: '1班' }

// Spaces around either name do not count. A class without a name is confirmed by grade and number,
// `五年级1班`, and an empty field never matches it.
it.each([
  ['火箭班', '五年级1班', false],
  ['火箭班 ', ' 火箭班', true],
  ['', '', false],
  ['', '五年级1班', true],
])('the class "%s" is dissolved after typing "%s": %s', async (name, typed, isDissolved) => {
  await openTestPage('/pages/class/classAdmin/index?classId=7')
  const calls = stubService(() => ({ code: 200 }))
  const popup = mount(DissolvePopup, { props: { record: { ...grade, name }, pupilCount: 33 } })
  await flushPromises()
  await popup.get('input').setValue(typed)
  await popup.get('.van-button--danger').trigger('click')
  expect(calls.map(({ method }) => method)).toEqual(isDissolved ? ['DELETE'] : [])
})
