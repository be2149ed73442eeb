/*
 * Runs the scan loop together with a real `useScanClass`, while the service, the scanner and the
 * clock are simulated. `openLoop` mounts both in an empty component, lets the class load and
 * starts the loop; a test then answers the open scan with a code and moves the clock on. What
 * counts is how many scans were opened, what was sent to be registered and what the teacher is
 * told.
 */
import { mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent } from 'vue'
import { appEvents } from '@/platform/appEvents'
import { CameraError } from '@/platform/camera/codes/CameraError'
import { stubService, type ServiceCall } from '@/testSupport'
import { useScanClass } from './useScanClass'
import { useScanLoop } from './useScanLoop'

/**
 * Pupil a has handed in from the start, so three of the four are missing. The first rule has no
 * code and gets `rule-1`.
 */
const homework = {
  id: '7',
  title: '练习册',
  classId: '3',
  submittedIds: ['a'],
  scoreRules: {
    ruleItems: [
      { itemName: '工整', points: 2 },
      { itemCode: 'x', itemName: '潦草' },
    ],
  },
}
const pupils = [
  { id: 'a', name: '甲', studentNo: '1' },
  { id: 'b', name: '乙' },
  { id: 'c', name: '丙' },
  { id: 'd', name: '丁' },
]

/**
 * The reply is spread last, so its own `code`, such as 500, replaces the 200.
 */
const answerTo = async (reply: unknown) => ({ code: 200, ...((await reply) as object) })

async function openLoop(register: (call: ServiceCall) => unknown = () => ({ data: null })) {
  vi.useFakeTimers()
  const calls = stubService((call) => {
    const { path } = call
    if (path.endsWith('/register')) return answerTo(register(call))
    // The request for the hand-ins gets the empty list, which leaves a as the only one registered.
    const data = path.includes('detail') ? homework : path.includes('class') ? pupils : []
    return { code: 200, data }
  })
  // Each opened scan stays pending here until a test settles it, so the length tells how often the
  // scanner was opened.
  const scans: Array<{ resolve(code?: string): void; reject(error: Error): void }> = []
  const scanner = {
    scan: () =>
      new Promise<string | undefined>((resolve, reject) => scans.push({ resolve, reject })),
    cancel: () => scans.at(-1)!.resolve(),
  }
  let loop!: ReturnType<typeof useScanLoop>
  let scanClass!: ReturnType<typeof useScanClass>
  // Mounting gives the loop a scope that ends on unmount, which is how a test closes the page.
  const view = mount(
    defineComponent(() => {
      scanClass = useScanClass('7', '')
      loop = useScanLoop(scanClass, () => scanner)
      return () => null
    }),
  )
  // The requests of the class finish here, before the first code is read.
  await vi.advanceTimersByTimeAsync(10)
  void loop.start()
  return {
    loop,
    scanClass,
    view,
    scans,
    registered: () =>
      calls.filter(({ path }) => path.endsWith('/register')).map(({ body }) => body),
    async hold(code: string) {
      scans.at(-1)!.resolve(code)
      await vi.advanceTimersByTimeAsync(10)
    },
    wait: (time: number) => vi.advanceTimersByTimeAsync(time),
  }
}

it('registers one pupil after another until nobody is missing', async () => {
  const { loop, scanClass, scans, registered, hold, wait } = await openLoop()
  await hold('{"studentId":"b"}')
  expect(loop.banner).toMatchObject({ name: '乙' })
  expect(scanClass.shown).toMatchObject({ submitted: 2, missing: 2 })
  expect(scans).toHaveLength(1)
  // Exactly the loop's pause. The banner, shown for 1600 ms, is gone by then and the second scan
  // is open.
  await wait(1820)
  expect([loop.banner, scans.length]).toEqual([undefined, 2])

  scanClass.chosen = scanClass.choices[1]
  await hold('c')
  await wait(1820)
  await hold('d')
  await wait(5000)
  expect(registered()).toEqual([
    { homeworkId: '7', studentId: 'b', itemCode: 'rule-1' },
    { homeworkId: '7', studentId: 'c', itemCode: 'x' },
    { homeworkId: '7', studentId: 'd', itemCode: 'x' },
  ])
  // After d nobody is missing, so even 5000 ms bring no fourth scan.
  expect([scanClass.shown.percent, scans.length, loop.isScanning]).toEqual([100, 3, false])
})

it.each([
  ['6901234567892', '未识别到有效学生二维码'],
  ['stranger', '未找到该学生，请确认二维码属于当前班级'],
  ['a', '甲 已登记，无需重复扫码'],
])('ends at %j, which registers nobody', async (code, message) => {
  const { loop, scans, registered, hold, wait } = await openLoop()
  await hold(code)
  expect(loop.message).toBe(message)
  // Outlasts both the pause of 1820 ms and the message's 2200 ms: no scan may follow and the
  // message must be gone.
  await wait(5000)
  expect([scans.length, registered().length, loop.message]).toEqual([1, 0, undefined])
})

// Within one run, a repeated code equals the last id and ends the loop without a message. A new
// start forgets that id, so the same code then reaches the check for registered pupils.
it('ends in silence while the last code is still in view, and names the pupil after a new start', async () => {
  const { loop, scans, hold, wait } = await openLoop()
  await hold('b')
  await wait(1820)
  await hold('b')
  expect([loop.message, loop.isBetweenScans]).toEqual([undefined, false])
  await wait(5000)
  expect(scans).toHaveLength(2)
  void loop.start()
  await hold('b')
  expect(loop.message).toBe('乙 已登记，无需重复扫码')
})

// The refused request leaves only a registered. The second reply counts 1 submitted, but the page
// knows of a and b, so 2 of 5 are shown.
it('can register a pupil again whose registration has failed', async () => {
  const replies = [{ code: 500, msg: '系统繁忙' }, { data: { totalCount: 5, submittedCount: 1 } }]
  const { loop, scanClass, hold } = await openLoop(() => replies.shift())
  await hold('b')
  expect([loop.message, scanClass.shown.submitted]).toEqual(['系统繁忙', 1])
  void loop.start()
  await hold('b')
  expect(scanClass.shown).toMatchObject({ total: 5, submitted: 2, missing: 3 })
})

it.each([
  ['is cancelled', ({ loop }: Opened) => loop.cancel(), ''],
  [
    'has no camera',
    ({ scans }: Opened) => scans[0].reject(new CameraError('没有相机权限')),
    '没有相机权限',
  ],
  ['fails', ({ scans }: Opened) => scans[0].reject(new Error('out of memory')), '扫码失败，请重试'],
])('ends when the scan %s', async (_, end, message) => {
  const opened = await openLoop()
  end(opened)
  await opened.wait(100)
  expect([opened.loop.message ?? '', opened.loop.isScanning]).toEqual([message, false])
  await opened.wait(5000)
  expect(opened.scans).toHaveLength(1)
})

// Both stops come during the pause after b, when the timer for the next scan is already set and
// has to be cleared.
it.each([
  ['the switch is off', ({ loop }: Opened) => loop.setContinuous(false)],
  ['the page is closed', ({ view }: Opened) => view.unmount()],
])('opens no further scan when %s', async (_, stop) => {
  const opened = await openLoop()
  await opened.hold('b')
  stop(opened)
  await opened.wait(5000)
  expect(opened.scans).toHaveLength(1)
})

it('has the list beneath load again when the teacher left before the pupil was registered', async () => {
  const reload = vi.fn()
  onTestFinished(appEvents.on('listsOutdated', reload))
  const { view, hold, wait } = await openLoop(async () => {
    await new Promise((resolve) => setTimeout(resolve, 500))
    return { data: null }
  })
  await hold('b')
  view.unmount()
  // About 410 of the request's 500 ms have passed here; the next 200 complete it, and only then is
  // the list outdated.
  await wait(400)
  expect(reload).not.toHaveBeenCalled()
  await wait(200)
  expect(reload).toHaveBeenCalledOnce()
})

type Opened = Awaited<ReturnType<typeof openLoop>>
