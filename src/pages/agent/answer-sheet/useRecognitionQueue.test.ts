/*
 * Drives the recognition queue against a service whose replies the test gives by hand. Requests
 * gather in `waiting` in the order they are made, and everything the queue reports goes to
 * `handled`, so both orders can be checked separately.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { listFiles, writeFile } from '@/platform/files'
import { useRecognitionQueue, type RecognizeReply } from './useRecognitionQueue'

type Answer = RecognizeReply | undefined

/** The service answers when the test does; undefined is a lost connection. */
function startQueue() {
  // Each retry adds another entry, so the length counts requests and not photos.
  const waiting: Array<{ image: string; answer: (reply: Answer) => void }> = []
  const handled: unknown[] = []
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const queue = scope.run(() =>
    useRecognitionQueue({
      recognize: async (photo) => {
        const image = await photo.text()
        return new Promise((resolve, reject) => {
          const answer = (reply: Answer) => (reply ? resolve(reply) : reject(new Error('offline')))
          waiting.push({ image, answer })
        })
      },
      handleReply: ({ message }, source) => handled.push([message, source]),
      showFailure: (text) => handled.push(text),
      showDelay: () => handled.push('delayed'),
    }),
  )!
  // Writes a real file first, as the queue takes a path; its content is what `recognize` reads
  // back as the photo's name.
  const take = async (content: string) =>
    queue.enqueueRecognition(await writeFile('tmp', 'a.jpg', new Blob([content])), 'manual')
  const asked = (...images: string[]) =>
    vi.waitFor(() => expect(waiting.map(({ image }) => image)).toEqual(images))
  return { ...queue, waiting, handled, take, asked, leave: () => scope.stop() }
}

const reply = (message: string) => ({ code: 200, message, data: { processTime: 5 } })

it('recognises two photos at a time, in their order, and deletes each', async () => {
  const { waiting, handled, take, asked, tasks } = startQueue()
  // The folder may hold files already, so only the difference counts.
  const before = (await listFiles('tmp')).length
  for (const photo of ['1', '2', '3']) await take(photo)
  await asked('1', '2')
  waiting[1].answer(reply('second'))
  await asked('1', '2', '3')
  waiting[0].answer(reply('first'))
  waiting[2].answer(reply('third'))
  await vi.waitFor(() => expect(tasks).toHaveLength(0))
  // Replies are handled as they arrive: the second photo was answered before the first.
  expect(handled).toEqual([
    ['second', 'manual'],
    ['first', 'manual'],
    ['third', 'manual'],
  ])
  expect(await listFiles('tmp')).toHaveLength(before)
})

it('tries again until there is a reply, and lets the next photo go first', async () => {
  // Only these timers are faked; the rest of the clock stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const { waiting, handled, take, asked, tasks } = startQueue()
  for (const photo of ['1', '2', '3']) await take(photo)
  await asked('1', '2')
  waiting[0].answer(undefined)
  // The failed photo gives up its place to the third, yet remains a task.
  await asked('1', '2', '3')
  expect(tasks).toHaveLength(3)
  waiting[1].answer(reply('second'))
  await asked('1', '2', '3', '1')
  // The third photo is never answered and holds one of the two places, so the last request is
  // always the first photo's. Five more failures take the requests from 4 to 9.
  for (let tries = 5; tries < 10; tries += 1) {
    waiting.at(-1)!.answer(undefined)
    await vi.advanceTimersByTimeAsync(10_000)
    await vi.waitFor(() => expect(waiting).toHaveLength(tries))
  }
  waiting.at(-1)!.answer(reply('first'))
  await vi.waitFor(() => expect(tasks).toHaveLength(1))
  // Six requests failed but five delays were reported: the very first failure is silent.
  expect(handled).toEqual([['second', 'manual'], ...Array(5).fill('delayed'), ['first', 'manual']])
})

it('forgets everything when the page is left', async () => {
  const { waiting, handled, take, asked, tasks, leave } = startQueue()
  const before = (await listFiles('tmp')).length
  await take('1')
  await asked('1')
  leave()
  waiting[0].answer(reply('late'))
  // The camera was still busy with this one.
  await take('2')
  // Gives the queue time for a request or report that must not come.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect([handled, [...tasks], waiting.length]).toEqual([[], [], 1])
  // Both photos are gone, also the one handed over after leaving.
  expect(await listFiles('tmp')).toHaveLength(before)
})
