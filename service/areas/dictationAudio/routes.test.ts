// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { exportJobs } from '@service/school/exportJobs'
import { startTestService, timeToDraw } from '@service/testing'

const { server, call, colleague } = await startTestService({ clockSpeed: 100 })

const path = '/user/zc/question'

/** In seconds: the files have 64 kbit/s throughout. */
async function lengthOf(address: string) {
  // At 64,000 bits a second, 24,000 bytes last 3 seconds. This holds only because the bit rate
  // never varies.
  const bytes = await (await fetch(address)).arrayBuffer()
  return (bytes.byteLength * 8) / 64_000
}

it('records words, and merges them with their pauses into one file', timeToDraw, async () => {
  const words = ['海浪', '沙滩', 'weather']
  const list = `${path}/dictation/audioList`
  const { data: items } = await call('POST', list, { words, orderType: 1 })
  expect(items.map(({ word, pinyin }: { word: string; pinyin: string }) => [word, pinyin])).toEqual(
    [
      ['海浪', 'hǎi làng'],
      ['沙滩', 'shā tān'],
      ['weather', ''],
    ],
  )
  const shuffled = (await call('POST', list, { words, orderType: 2 })).data
  // Order type 2 gives the exact reverse, so this can't fail by chance as it could with a random
  // order.
  expect(shuffled.map(({ word }: { word: string }) => word)).not.toEqual(words)

  const clips = items.map(({ audioUrl }: { audioUrl: string }) => audioUrl)
  // The announcement isn't a recorded word; it is recognised by the file name at the end of its
  // address.
  const tone = server.urlOf('/cdn/audio/audio_start_ch.mp3')
  const lengths = await Promise.all([tone, ...clips].map(lengthOf))
  const heard = lengths.reduce((sum, length) => sum + length, 0)
  const merge = { audioUrls: [tone, ...clips], repeatCount: 1, intervalSeconds: 3 }
  const merged = (await call('POST', '/user/zc/export/merge-audio', merge)).data
  // Each file ends with a few empty frames.
  expect(Math.abs((await lengthOf(merged)) - (heard + 4 * 3))).toBeLessThan(0.5)

  await call('POST', '/user/zc/export/merge-audio-v2', merge)
  // This route replies before the file exists, so the test watches the newest export job until it
  // is completed.
  await vi.waitFor(
    () => expect(exportJobs(server.state).all().at(-1)?.status).toBe('Completed'),
    5000,
  )

  // An address that belongs to no known recording refuses the whole merge.
  const elsewhere = { ...merge, audioUrls: ['https://example.com/a.mp3'] }
  expect((await call('POST', '/user/zc/export/merge-audio', elsewhere)).code).toBe(400)
})

it('has both accents and the meaning of an English word, for its teacher', async () => {
  const english = `${path}/english/dictation/audio/${sampleWordQuestions(server).fruits.id}`
  const { data } = await call('POST', english, { type: 1, orderType: 1 })
  const { word, chinese, ukAudioUrl, usAudioUrl, chineseAudioUrl } = data[0]
  expect([word, chinese]).toEqual(['apple', '苹果'])
  // A recording is kept by voice and text together, so the same word has a different address in
  // each accent.
  expect(new Set([ukAudioUrl, usAudioUrl, chineseAudioUrl]).size).toBe(3)
  expect((await colleague('POST', english, { type: 1, orderType: 1 })).code).toBe(1002)
})
