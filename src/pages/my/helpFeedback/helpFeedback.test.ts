/*
 * Checks that the text field is read-only on mounting and can be written in once the pending
 * promises have settled.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { openTestPage } from '@/testSupport'
import HelpFeedback from './index.vue'

it('takes no words before those of a closed app could return', async () => {
  await openTestPage('/pages/my/helpFeedback/index')
  const page = mount(HelpFeedback)
  const field = page.get('textarea')
  expect(field.element.readOnly).toBe(true)
  await flushPromises()
  expect(field.element.readOnly).toBe(false)
})
