/*
 * Opens the permission component against a fake browser and checks the titles of its dialogs and
 * whether it goes on. The fake permission query hands out one shared status object, which a
 * refusal changes while the device is being requested. The kind of device comes from session
 * storage.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import AppPermission from './AppPermission.vue'

const status = { state: 'prompt' }
const useDevice = vi.fn()

beforeEach(() => {
  const query = async () => status as PermissionStatus
  vi.spyOn(navigator, 'permissions', 'get').mockReturnValue({ query } as Permissions)
  // Assigned to navigator itself, so that deleting the property takes the fake away again.
  Object.assign(navigator, { mediaDevices: { getUserMedia: useDevice } })
  // Vitest runs a function returned from beforeEach after the test.
  return () => Reflect.deleteProperty(navigator, 'mediaDevices')
})

/** Opens it and answers its dialogs; returns their titles, and whether it was granted. */
async function open(
  permissionID: InstanceType<typeof AppPermission>['permissionID'],
  ...answers: ModalAnswer[]
) {
  const permission = mount(AppPermission, { props: { permissionID } })
  const titles: Array<string | undefined> = []
  // Not awaited, because it may not finish before the dialogs are answered in the loop below.
  void permission.vm.open()
  await flushPromises()
  while (dialogs.modals.length) {
    titles.push(dialogs.modals[0].title)
    // Answers are used up in order, and further dialogs are dismissed. With two confirmations, the
    // third dialog, about the settings, is the one dismissed.
    dialogs.modals[0].answer(answers.shift() ?? 'dismissed')
    await flushPromises()
  }
  return [...titles, permission.emitted('changeAuth') ? 'goes on' : 'stops']
}
const refuse = (state: string) =>
  useDevice.mockImplementationOnce(() => {
    // Set before the throw, so that a query after the refusal already finds the new state.
    status.state = state
    throw new DOMException('', 'NotAllowedError')
  })

it('explains the microphone on Android until it is allowed, and leads to the settings', async () => {
  sessionStorage.setItem('device', 'android')
  const explainer = '麦克风权限申请说明'
  refuse('prompt')
  expect(await open('RECORD_AUDIO')).toEqual([explainer, 'stops'])
  refuse('denied')
  expect(await open('RECORD_AUDIO')).toEqual([explainer, '温馨提示', 'stops'])
  refuse('denied')
  const settings = [explainer, '温馨提示', '如何开启权限', 'stops']
  expect(await open('RECORD_AUDIO', 'confirmed', 'confirmed')).toEqual(settings)

  status.state = 'prompt'
  useDevice.mockResolvedValueOnce({ getTracks: () => [] })
  expect(await open('RECORD_AUDIO')).toEqual([explainer, 'goes on'])
  // The state is still prompt, yet the explainer doesn't come again once the microphone has been
  // allowed.
  expect(await open('RECORD_AUDIO')).toEqual(['goes on'])
})

it('leaves the prompt to the system on an iPhone', async () => {
  sessionStorage.setItem('device', 'ios')
  status.state = 'prompt'
  refuse('prompt')
  expect(await open('CAMERA')).toEqual(['温馨提示', 'stops'])
})

it.each([
  { what: 'was refused', code: 1, result: 'stops' },
  { what: 'is only unknown at the moment', code: 3, result: 'goes on' },
])('$result when the location $what', async ({ code, result }) => {
  sessionStorage.setItem('device', 'android')
  status.state = 'prompt'
  // By the Geolocation standard, code 1 is a denied permission and 3 a timeout, which says nothing
  // about the permission.
  const getCurrentPosition = (_: unknown, fail: (error: object) => void) => fail({ code })
  vi.spyOn(navigator, 'geolocation', 'get').mockReturnValue({ getCurrentPosition } as Geolocation)
  expect(await open('ACCESS_FINE_LOCATION')).toEqual(['地理位置权限申请说明', result])
})

it('asks for nothing that a browser always allows', async () => {
  expect(await open('CALL_PHONE')).toEqual(['goes on'])
})
