/*
 * Checks which files are shown for a check-in: the pupil's own, unless the marks contain pictures.
 */
import { expect, it } from 'vitest'
import type { CheckinSubmissionRow } from '@/api/checkin/checkinRecords'
import { shownFiles } from './shownFiles'

/**
 * The picture with an empty address appears in none of the results, and the recording appears in
 * all.
 */
const attachments: CheckinSubmissionRow['attachments'] = [
  { url: 'a.jpg', type: 'IMAGE' },
  { url: '', type: 'IMAGE' },
  { url: 'a.mp3', type: 'AUDIO' },
]

it.each([
  ['no marks', null, ['a.jpg', 'a.mp3']],
  ['an empty list of marks', { files: [] }, ['a.jpg', 'a.mp3']],
  ['marked pictures', { files: [{ url: 'marked.jpg' }, { url: null }] }, ['marked.jpg', 'a.mp3']],
])('shows a check-in with %s', (_, markData, shown) => {
  const files = shownFiles({ studentId: '1', attachments, markData })
  expect(files.map(({ url }) => url)).toEqual(shown)
})
