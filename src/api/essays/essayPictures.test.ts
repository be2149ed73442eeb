/*
 * Checks that a successful reply without content makes both conversions reject, so callers never
 * get an empty result.
 */
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { file2Img, text2Img } from './essayPictures'

it.each([null, undefined, '', []])('a reply with %j is a failure, not a picture', async (data) => {
  stubService(() => ({ code: 200, data }))
  await expect(text2Img('我的妈妈')).rejects.toThrow()
  await expect(file2Img('a.pdf')).rejects.toThrow()
})
