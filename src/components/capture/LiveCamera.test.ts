/*
 * Mounts the live camera with a stub in place of its CameraPreview child, so the tests play the
 * part of the device. mountCamera returns the mounted component, two functions that emit the
 * preview's events, and a log of the flash states that were requested. A test acts on one side and
 * checks the other: an event from the preview must come out as ready or error, and a call such as
 * takePhoto must give the stub's report.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import LiveCamera from './LiveCamera.vue'

interface Report {
  code: number
  path: string
  absolutePath: string
}

/** Mounts it with a stub camera that reports the given photo. */
function mountCamera(photo: Report = { code: 0, path: '', absolutePath: '' }) {
  const flash: string[] = []
  const CameraPreview = defineComponent({
    emits: ['cameraReady', 'flashMissing'],
    setup(_, { expose }) {
      expose({
        // Calls back before it returns, so the promise from takePhoto settles without a timer.
        takePhoto: (callback: (report: Report) => void) => callback(photo),
        setFlash: (state: string) => flash.push(state),
        switchCamera: () => {},
      })
      return () => null
    },
  })
  const camera = mount(LiveCamera, { global: { stubs: { CameraPreview } } })
  const report = (event: unknown) =>
    camera.findComponent(CameraPreview).vm.$emit('cameraReady', event)
  const lackFlash = () => camera.findComponent(CameraPreview).vm.$emit('flashMissing')
  return { camera, report, lackFlash, flash }
}

// 1, '1' and 'true' count as success, while 'false' does not, although it is a truthy string. A
// missing message becomes '' on success and 未知错误 on failure.
it.each([
  { event: { detail: { success: true } }, ready: { success: true, message: '' } },
  { event: { detail: { success: 1, message: 'ok' } }, ready: { success: true, message: 'ok' } },
  { event: { detail: { success: '1' } }, ready: { success: true, message: '' } },
  { event: { detail: { success: 'true' } }, ready: { success: true, message: '' } },
  { event: { detail: { success: 'false' } }, error: { success: false, message: '未知错误' } },
  {
    event: { detail: { success: 0, message: 'busy' } },
    error: { success: false, message: 'busy' },
  },
  { event: {}, error: { success: false, message: '未知错误' } },
])('reports $event as ready or as an error', ({ event, ready, error }) => {
  const { camera, report } = mountCamera()
  report(event)
  // emitted() gives undefined for an event that never fired, so a row without `ready` also proves
  // that no ready event came.
  expect(camera.emitted('ready')).toEqual(ready && [[ready]])
  expect(camera.emitted('error')).toEqual(error && [[error]])
})

it('returns a photo even when its path is unreadable, and rejects a failed one', async () => {
  const photo = { code: 0, path: '/sdcard/1.jpg', absolutePath: 'file:///sdcard/1.jpg' }
  const taken = await mountCamera(photo).camera.vm.takePhoto()
  expect(taken).toEqual({ ...photo, localUrl: photo.absolutePath })

  const failed = { code: 3, path: '', absolutePath: '' }
  await expect(mountCamera(failed).camera.vm.takePhoto()).rejects.toEqual(failed)
})

it('turns the flash off when the camera is switched', () => {
  const { camera, flash } = mountCamera()
  expect([camera.vm.toggleFlash(), camera.vm.toggleFlash(), camera.vm.toggleFlash()]).toEqual([
    true,
    false,
    true,
  ])
  camera.vm.switchCamera()
  // Without the reset this fourth toggle would return false, since the third had left the flash
  // on. The log below has no 'off' for the switch itself.
  expect(camera.vm.toggleFlash()).toBe(true)
  expect(flash).toEqual(['on', 'off', 'on', 'on'])
})

it('shows no flash where the camera has none', async () => {
  const { camera, lackFlash } = mountCamera()
  // Turned on first, so that the false below can only come from the event.
  camera.vm.toggleFlash()
  lackFlash()
  expect(camera.vm.flashOn).toBe(false)
})
