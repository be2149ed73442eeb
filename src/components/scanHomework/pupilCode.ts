import { pupilSiteHost } from '@/config/settings'
import { parseLosslessJson } from '@/utils/losslessJson'

/** What the QR code of a pupil says. Opened as an address, it leads to where pupils hand in. */
export const pupilCode = (pupilId: string) =>
  `https://${pupilSiteHost}/student-submit?studentId=${encodeURIComponent(pupilId)}`

const keys = ['studentId', 'studentID', 'id']

/** The pupil's id in the text of a scanned code; empty when there is none. */
export function readPupilCode(scanned: string): string {
  const text = scanned.trim()
  return idInAddress(text) ?? idInJson(text) ?? idInQuery(text) ?? text
}

function idInAddress(text: string): string | undefined {
  try {
    const { searchParams } = new URL(text)
    return keys.map((key) => searchParams.get(key)).find(Boolean) ?? undefined
  } catch {
    return undefined
  }
}

/** Any JSON is the last word: the number of a bar code isn't the id of a pupil. */
function idInJson(text: string): string | undefined {
  try {
    const value = parseLosslessJson(text) as Record<string, unknown> | null
    return keys.map((key) => String(value?.[key] ?? '')).find(Boolean) ?? ''
  } catch {
    return undefined
  }
}

function idInQuery(text: string): string | undefined {
  const value = /(?:^|[?&#\s])(?:studentId|studentID|id)=([^&#\s]+)/.exec(text)?.[1]
  try {
    return value && decodeURIComponent(value)
  } catch {
    return value
  }
}
