/*
 * Mounts the class camera twice in a row and checks at which pupil the second one begins. In the
 * first, 'ann' is selected, though 'amy' heads the list, so a camera at 'ann' must have remembered
 * her. Between the two, one case also calls openPupilCamera, which forgets her.
 */
import { config, flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import TargetRow from '@/components/capture/TargetRow.vue'
import { openTestPage } from '@/testSupport'
import PupilCamera from './PupilCamera.vue'
import { openPupilCamera } from './openPupilCamera'

async function openCamera(homeworkId: string) {
  const pupils = ['amy', 'ann'].map((id) => ({ id, name: id }))
  const getWorks = async () => ({ limit: 6, getPupils: async () => pupils }) as never
  const camera = mount(PupilCamera, {
    shallow: true,
    props: { homeworkId, getWorks, reloadOpener: () => {} },
  })
  await flushPromises()
  const row = camera.findComponent(TargetRow)
  return { camera, row }
}

it.each([
  { when: 'the app was reloaded, or she had to sign in again', goesOnWith: 'ann' },
  { when: 'it is for other homework', homework: 'other', goesOnWith: 'amy' },
  { when: 'she has opened it anew', isOpenedAnew: true, goesOnWith: 'amy' },
])('when $when, the camera is at $goesOnWith', async (way) => {
  // Shallow stubs leave out their slots by default, and the row looked up in openCamera would not
  // be found. The setting is global, so it is reset after each case.
  config.global.renderStubDefaultSlot = true
  onTestFinished(() => void (config.global.renderStubDefaultSlot = false))
  await openTestPage('/pages/index/index')

  const { camera, row } = await openCamera('h')
  row.vm.$emit('select', 'ann')
  await flushPromises()
  camera.unmount()
  if (way.isOpenedAnew) {
    await openPupilCamera('pages/homework/upload/custom-camera', 'homeworkId=h', () => {})
  }
  const next = await openCamera(way.homework ?? 'h')
  expect(next.row.props('current')).toBe(way.goesOnWith)
})
