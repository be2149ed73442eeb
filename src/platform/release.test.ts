import { expect, it, onTestFinished } from 'vitest'
import { stubService } from '@/testSupport'
import { dialogs } from './dialogs'
import { MissingFileError, reloadIfReplaced } from './release'
import { addUnsavedWork } from './unfinishedWork'

it('asks to save what is typed before a newer release reloads the app', async () => {
  const nextRelease = '<div id="app"></div><script type="module" src="/next.js"></script>'
  stubService(() => new Response(nextRelease))
  onTestFinished(addUnsavedWork(() => true))
  // The tapped page doesn't wait for her answer, or it would open. Nothing else may say that the
  // network is to blame.
  await expect(reloadIfReplaced(new MissingFileError('page.js'))).rejects.toMatchObject({ msg: '' })
  expect(dialogs.modals[0].content).toContain('请先保存')
  dialogs.modals[0].answer('refused')
})
