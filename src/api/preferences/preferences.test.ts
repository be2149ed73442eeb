/*
 * Checks how the readers of two preferences treat empty and partial replies, with the service
 * stubbed.
 */
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { getCorrectConfig } from './correctConfig'
import { getParentView } from './parentView'

// `isRecord` rejects each: null, undefined and text are no objects, the list is an array, and `{}`
// has no keys.
it.each([null, undefined, {}, [], ''])(
  'takes the reply %j for no preferences yet',
  async (data) => {
    stubService(() => ({ code: 200, data }))
    expect(await getParentView()).toMatchObject({ checkMode: true, reSubmit: false, scoreStyle: 0 })
    expect(await getCorrectConfig()).toMatchObject({ overallCommentLengthType: 2, comment: true })
  },
)

it('completes the grading preferences, and leaves those of the parent view as they are', async () => {
  stubService(() => ({ code: 200, data: { comment: false, later: null, commentStyle: null } }))
  expect(await getParentView()).toEqual({ comment: false, later: null, commentStyle: null })
  // `commentStyle` has a default, which replaces null; `later` has none, so its null stays.
  expect(await getCorrectConfig()).toMatchObject({
    comment: false,
    later: null,
    commentStyle: '',
    polishRange: 2,
  })
})
