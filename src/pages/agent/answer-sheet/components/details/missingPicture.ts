import type { ScannedCard } from '@/pages/agent/answer-sheet/scannedCards'
import { parseTime } from '@/utils/text/time'

/** The service's picture of the card, else the photo as it was sent. */
export const pictureOf = ({ imageUrl, originalImageUrl }: ScannedCard) =>
  imageUrl || originalImageUrl

/** Why there is no picture of the card; undefined when there is one. */
export function missingPicture(card: ScannedCard, hasFailed: boolean) {
  const keptFor = `扫描图片仅保留 ${card.imageRetentionDays || 30} 天`
  const rest = '成绩和作答详情仍可查看。'
  if (isImageExpired(card)) return { title: '识别图片已过期', text: `${keptFor}，${rest}` }
  if (!pictureOf(card)) {
    return { title: '暂无扫描图片', text: `暂无可查看的扫描图片。${keptFor}，${rest}` }
  }
  if (!hasFailed) return undefined
  return { title: '识别图片暂不可用', text: `图片文件已失效或暂时无法访问，${rest}` }
}

/** An unreadable time is no reason to hide the picture. */
const isImageExpired = ({ imageExpired, imageExpireAt }: ScannedCard) =>
  imageExpired === true || parseTime(imageExpireAt).valueOf() <= Date.now()
