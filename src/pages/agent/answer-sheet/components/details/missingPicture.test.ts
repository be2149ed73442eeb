/*
 * Checks which notice stands in for a card's picture, for stored records in both spellings of
 * their fields.
 */
import { expect, it } from 'vitest'
import type { StoredScan } from '@/api/answerCards/answerSheets'
import { storedCards } from '@/pages/agent/answer-sheet/scannedCards'
import { missingPicture } from './missingPicture'

const picture = { image_url: '/a.jpg' }
// Expiry is looked at first, so it wins over a failed load. An unreadable time such as 'soon' does
// not count as expired, and a retention of 0 days falls back to 30.
it.each<[StoredScan, boolean, string | undefined]>([
  [picture, false, undefined],
  [{ ...picture, imageExpireAt: '2020-01-01 08:00:00', imageRetentionDays: 7 }, false, '保留 7 天'],
  [{ ...picture, image_expire_at: 1 }, true, '识别图片已过期'],
  [{ ...picture, imageExpireAt: 'soon' }, false, undefined],
  [{ ...picture, image_expired: true, image_retention_days: 0 }, false, '保留 30 天'],
  [picture, true, '识别图片暂不可用'],
  [{ imageUrl: '', originalImageUrl: null }, false, '暂无扫描图片'],
])('%j, failed: %j, says %j', (record, hasFailed, notice) => {
  const [card] = storedCards([{ ...record, studentNo: '1' }])
  const missing = missingPicture(card, hasFailed)
  if (notice) expect(`${missing?.title} ${missing?.text}`).toContain(notice)
  else expect(missing).toBeUndefined()
})
