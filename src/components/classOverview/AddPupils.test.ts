import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer } from '@/platform/pages/backButton'
import { stubService } from '@/testSupport'
import AddPupils from './AddPupils.vue'

it('asks before typed names are lost, but not once they were added', async () => {
  const calls = stubService(() => ({ code: 200 }))
  const popup = mount(AddPupils, {
    props: {
      show: true,
      classId: '7',
      'onUpdate:show': (show: boolean) => popup.setProps({ show }),
    },
  })
  await popup.get('textarea').setValue('张三 1201 妈妈 13900000000')
  closeTopLayer()
  await flushPromises()
  dialogs.modals.splice(0)[0].answer('refused')
  await flushPromises()
  expect(popup.props('show')).toBe(true)

  await popup.get('.van-button').trigger('click')
  await flushPromises()
  // As typed: the service reads it.
  expect(calls[0].body).toEqual({ studentsInfo: '张三 1201 妈妈 13900000000' })
  expect(popup.props('show')).toBe(false)
  await popup.setProps({ show: true })
  closeTopLayer()
  await flushPromises()
  expect([dialogs.modals, popup.props('show')]).toEqual([[], false])
})
