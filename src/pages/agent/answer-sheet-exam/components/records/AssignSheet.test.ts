/*
 * Mounts the sheet that assigns a card to a pupil and checks that a failed request still leads to
 * one reload of the records.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import AssignSheet from './AssignSheet.vue'

it('loads the records again, although the reply got lost', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const session = { token: 'a', expireTime: Date.now() + 60_000, userInfo: { id: 1 } }
  useUserStore().setLoginInfo(session)
  // The token request succeeds, so the error strikes a later one. A lost reply doesn't tell
  // whether the service made the change.
  stubService(({ path }) => {
    if (path.endsWith('/jwt/token')) return { code: 200, data: 'card' }
    throw new Error('no reply')
  })
  const pupil = { key: '1:2', studentId: '2', studentNo: '21', name: '王一', classId: '1' }
  const loadScanRecords = vi.fn()
  // The stub renders its slot in place, so the buttons can be found in the wrapper.
  const sheet = mount(AssignSheet, {
    props: {
      target: { id: '7' },
      exam: { roster: ref([pupil]), classNames: ref(new Map()) } as never,
      scanRecords: { records: ref([]), loadScanRecords } as never,
    },
    global: { stubs: { BottomSheet: { template: '<div><slot /></div>' } } },
  })
  // The first click picks the pupil, the last button confirms.
  await sheet.get('li button').trigger('click')
  await sheet.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  await vi.waitFor(() => expect(loadScanRecords).toHaveBeenCalledOnce())
})
