/*
 * Lists the rank, share and preview pages of the check-in task, with the query or stored draft
 * they start from. The preview appears twice, once without a draft and once with one built from
 * the running sample's attachments.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleCheckins } from '@service/areas/checkin/samples'
import type { LocalServer } from '@service/server'

const clock = '/pages/homework/clock'

/** A task that starts at once, as its form leaves it for a preview. */
function previewedForm(server: LocalServer) {
  // The attachments are borrowed from a sample task, so they point to files the server knows;
  // urlOf then turns each stored url into one for the page.
  const { attachments } = sampleCheckins(server).running.details
  const data = {
    homeworkName: '21天晨读打卡',
    homeworkDescription: '大声朗读课文十分钟。',
    attachments: attachments.map((file) => ({ ...file, url: server.urlOf(file.url) })),
    clockSettings: { targetDays: 21, weekdays: [1, 3, 5], publishTime: null, endDate: '' },
    allowLateSubmit: true,
    enableRank: true,
  }
  return { version: 1, savedAt: 0, data }
}

export default [
  {
    path: `${clock}/rank/index`,
    query: (server) => ({ checkInId: sampleCheckins(server).running.id }),
  },
  {
    path: `${clock}/sharePage/index`,
    query: (server) => ({ checkInId: sampleCheckins(server).running.id, title: '晨读' }),
  },
  { path: `${clock}/preview/index` },
  {
    path: `${clock}/preview/index`,
    variant: 'filled',
    // The preview gets its content from storage under this key, not from the query.
    storage: (server) => ({ homework_clock_preview_draft_v2: previewedForm(server) }),
  },
] satisfies PageAddress[]
