import { setTimeout as delay } from 'node:timers/promises'
import { addAnswer, isAnswering } from '@service/areas/agents/answers'
import { chats } from '@service/areas/agents/chats'
import { sampleChats } from '@service/areas/agents/samples'
import type { LocalServer } from '@service/server'
import { waitForFiles } from './phone'
import { watchPauses } from './pauses'
import type { Section } from './section'

const length = 9000

export const answer: Section = {
  description: `an AI tool's answer of ${length} characters, with tables, is shown while it is written`,
  // One run has hundreds of frames.
  runs: 1,
  async measure({ page, server }) {
    const id = addLongAnswer(server)
    await page.goto(`${server.url}/pages/agent/talkPage/index?id=${id}`)
    const again = page.getByText('重新', { exact: true })
    await again.waitFor()
    await waitForFiles(page)
    await again.click()
    await page.getByText('（第2稿）').waitFor()
    const longestPause = await watchPauses(page)
    // Looking for a text in the page again and again would itself take the phone's time.
    while (isAnswering(server, id)) await delay(500)
    await again.waitFor()
    return { 'longest pause, ms': await longestPause() }
  },
  targets: [
    // Shorter ones aren't reported, and count as 0.
    { label: 'longest pause, ms', value: (ms) => ms['longest pause, ms'], atMost: 50 },
  ],
}

/** Gives the id of a chat with the plan of so many lessons that it is long enough. */
function addLongAnswer(server: LocalServer): string {
  const { plan } = sampleChats(server)
  for (let lessons = 20; ; lessons += 1) {
    const form = [{ title: '课时', content: String(lessons), documents: [], pictures: [] }]
    const chat = chats(server.state).add({ ...plan, form })
    if (addAnswer(server, chat).content!.length >= length) return chat.id
  }
}
