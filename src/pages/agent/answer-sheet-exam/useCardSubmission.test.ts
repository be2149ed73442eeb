/*
 * Presses the shutter for a card of two pages and looks at the slots, the requests and the
 * temporary files. A press previews one photo while a page is empty and submits the card once both
 * are filled, so the count of presses decides what a test reaches. Each card runs in an effect
 * scope of its own, which can be stopped to see its photos removed.
 */
import { effectScope } from 'vue'
import { expect, it, onTestFinished, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { listFiles, writeFile } from '@/platform/files'
import { useUserStore } from '@/stores/modules/user'
import { stubService, type ServiceCall } from '@/testSupport'
import { useCardSubmission } from './useCardSubmission'

/** A card of two pages, and a service that answers its calls with `answer`. */
function startCard(answer: (call: ServiceCall) => unknown, classId = '') {
  useUserStore().setLoginInfo({
    token: String(Math.random()),
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  })
  const calls = stubService((call) =>
    call.path.includes('jwt') ? { code: 200, data: 'card' } : answer(call),
  )
  // The lists that load again keep nobody waiting.
  const submitted = vi.fn(() => new Promise<void>(() => {}))
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const card = scope.run(() =>
    useCardSubmission({
      examConfigId: '7',
      takePhoto: () => writeFile('tmp', 'a.jpg', new Blob(['photo'], { type: 'image/jpeg' })),
      classId: () => classId,
      submitted,
    }),
  )!
  card.buildPageSlots(2)
  const photos = () => card.slots.value.map(({ photo }) => Boolean(photo))
  return { card, calls, submitted, photos, scope }
}

const isPreview = ({ path }: ServiceCall) => path.endsWith('page-preview')

it('puts a photo where the teacher is when the reply comes, not when it was taken', async () => {
  let reply!: (preview: object) => void
  const preview = new Promise((resolve) => (reply = resolve))
  const { card, photos } = startCard(() => preview)
  const shot = card.shutterPressed()
  // The first shot is still waiting for its preview, so this press does nothing.
  void card.shutterPressed()
  card.currentPage.value = 2
  reply({})
  await shot
  expect(photos()).toEqual([false, true])
  expect(card.state.value).toBe('idle')
})

it('keeps every page of a card that is refused, and sends it again', async () => {
  // Listed before the first photo, to compare at the end that no file of this test is left.
  const before = await listFiles('tmp')
  let refusal: Response | undefined
  const { card, calls, submitted, photos, scope } = startCard((call) => {
    if (isPreview(call)) return {}
    return refusal ?? { data: { scanResultId: '9' } }
  }, '3')
  await card.shutterPressed()
  // With both pages filled, each press from here on submits the card until it is accepted.
  await card.shutterPressed()

  const quota = { code: 'DAILY_GRADING_QUOTA_EXHAUSTED', quota: { limit: 60 } }
  refusal = new Response(JSON.stringify(quota), { status: 429 })
  await card.shutterPressed()
  expect(dialogs.modals[0]).toMatchObject({ content: '今日最多可批改60篇，请明天再试' })
  dialogs.modals[0].answer('confirmed')
  refusal = new Response('{"success":false}')
  await card.shutterPressed()
  expect(dialogs.toast?.text).toBe('提交失败，请重试')
  // Neither a success nor a failure.
  for (const body of ['', '<html>']) {
    // The status is a success but the body can't be read, so the card may have been stored. The
    // teacher is told so, and the photos stay.
    refusal = new Response(body)
    await card.shutterPressed()
    expect(dialogs.modals[0].content).toContain('答题卡可能已经提交')
    dialogs.modals[0].answer('confirmed')
  }
  expect(photos()).toEqual([true, true])

  refusal = undefined
  await card.shutterPressed()
  const image = `data:image/jpeg;base64,${btoa('photo')}`
  expect(calls.at(-1)?.body).toEqual({
    examConfigId: '7',
    imageUrls: [image, image],
    pageNos: [1, 2],
    classId: '3',
  })
  // The class handed over is the one that was sent with the card.
  expect(submitted).toHaveBeenCalledWith('9', '3')
  expect([photos(), card.currentPage.value]).toEqual([[false, false], 1])

  // Puts a photo on the emptied card, so that stopping the scope has a file to remove.
  await card.shutterPressed()
  scope.stop()
  expect(await listFiles('tmp')).toEqual(before)
})
