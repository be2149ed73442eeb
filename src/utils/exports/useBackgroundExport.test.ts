/*
 * Holds an export's request open until the test accepts it, so that the teacher can leave in
 * between. The notice may appear only if she stayed, but the result is true either way.
 */
import { effectScope } from 'vue'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { openTestPage } from '@/testSupport'
import { useBackgroundExport } from './useBackgroundExport'

it.each([
  ['where it was started', false, ['后台导出中']],
  ['over no other page', true, []],
])('says that an export runs %s', async (_, leaves, titles) => {
  await openTestPage('/pages/index/index')
  const { startExport } = effectScope().run(useBackgroundExport)!
  let accept = () => {}
  const request = () => new Promise<void>((resolve) => (accept = resolve))
  const starting = startExport(request, { isSingle: true })
  if (leaves) await openPage('/pages/zw/index?id=1')
  // Needs no wait before it, because `startExport` calls the request synchronously. Otherwise this
  // would still be the empty function, and the export would never end.
  accept()
  expect(await starting).toBe(true)
  expect(dialogs.modals.map(({ title }) => title)).toEqual(titles)
  dialogs.modals.length = 0
})
