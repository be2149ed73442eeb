/*
 * Runs selections through the rules and compares the message; a case without `says` expects the
 * selection to be accepted.
 */
import { expect, it, vi } from 'vitest'
import { refusalOf } from './pickRules'

const limits = { size: 6, taken: 0 }
/**
 * The kind is read from the path, not from `name`, so the path has to end in the file name.
 */
const photo = (name: string, size = 3_000_000) => ({ path: `tmp/1/${name}`, name, size })
const wrongFormat = '图片只能上传png，jpg，jpeg，webp格式'

// The size limit is inclusive: 10 * 1024 * 1024 = 10_485_760 bytes pass, one more is refused. In
// the last case the file has no kind either, but the count is checked first.
it.each([
  { pick: 'photos of any accepted kind', picked: [photo('a.JPG'), photo('b.webp')] },
  { pick: 'one of another kind', picked: [photo('a.jpg'), photo('b.heic')], says: wrongFormat },
  { pick: 'one of the kinds that the page takes', ext: ['HEIC'], picked: [photo('b.heic')] },
  { pick: 'one without a kind', picked: [photo('a')], says: wrongFormat },
  { pick: 'a photo of just 10 MB', picked: [photo('a.jpg', 10_485_760)] },
  {
    pick: 'a larger photo',
    picked: [photo('a.jpg'), photo('b.jpg', 10_485_761)],
    says: '图片大小不能超过 10M',
  },
  {
    pick: 'one more than there may be',
    taken: 6,
    picked: [photo('a')],
    says: '最多只能上传6张图片',
  },
])('$pick: $says', ({ picked, says, ext, taken = 0 }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(refusalOf(picked, { ...limits, ext, taken })).toBe(says)
})
