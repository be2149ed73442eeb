/*
 * Checks how a result in the launch arguments becomes named files, and which page may claim it. A
 * pick stores its request under a code and its page is unmounted; a later page with the same
 * upload key then reads the result and hands the files to the shared `take` mock. Time is faked,
 * because a page reads the arguments only after a short delay.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { clearLaunchArguments, launchArguments, setLaunchArguments } from '@/platform/runtime'
import { storedValues } from '@/testSupport'
import { filesOf, useMiniProgramFiles } from './miniProgramFiles'

const essay = 'https://oss.example/a/%E4%BD%9C%E6%96%87.pdf?v=1'

// An entry's own name wins over the separate list, which is matched by position: in the fifth case
// the first file stays 三.pdf and the second takes 二.pdf. Entries without a URL are dropped, so the
// last case yields nothing.
it.each([
  [{ data: essay }, ['作文.pdf']],
  [{ data: { url: essay } }, ['作文.pdf']],
  [{ data: essay, fileName: '春游.pdf' }, ['春游.pdf']],
  [{ data: [essay, essay], name: ['一.pdf', '二.pdf'] }, ['一.pdf', '二.pdf']],
  [
    { data: [{ url: essay, name: '三.pdf' }, { url: essay }], originalName: ['一.pdf', '二.pdf'] },
    ['三.pdf', '二.pdf'],
  ],
  [{ data: [{ name: '没有地址.pdf' }, ''] }, []],
])('reads the files of %j', (result, names) => {
  const files = filesOf(result)
  expect(files.map(({ name }) => name)).toEqual(names)
  expect(files.every(({ url }) => url === essay)).toBe(true)
})

const take = vi.fn()
beforeEach(() => {
  vi.useFakeTimers()
  take.mockClear()
  clearLaunchArguments()
})

/** A page that takes files under this key. */
function openPage(uploadKey: string) {
  let page!: ReturnType<typeof useMiniProgramFiles<{ uploadKey: string }>>
  const view = mount({
    setup() {
      const isOwn = (pick: { uploadKey: string }) => pick.uploadKey === uploadKey
      page = useMiniProgramFiles({ keyPrefix: 'pending_', isOwn, take })
      return () => null
    },
  })
  // Runs out the 10 ms that a page waits after mounting, so the arguments have been read when this
  // returns.
  vi.advanceTimersByTime(10)
  return { ...page, close: () => view.unmount() }
}

async function pickAndLeave() {
  const { pickFileViaMiniProgram, close } = openPage('answers')
  await pickFileViaMiniProgram(['pdf'], 1, { uploadKey: 'answers' })
  close()
  // The code is not returned by the pick, so it is recovered from the key of the stored request.
  return Number(storedValues.names()[0].replace('pending_', ''))
}

it('delivers the files to the page that requested them, even after it was recreated', async () => {
  const uniCode = await pickAndLeave()
  setLaunchArguments(JSON.stringify({ uniCode, status: 'success', data: essay }))
  openPage('homework')
  expect(take).not.toHaveBeenCalled()
  expect(launchArguments()).not.toBe('')

  openPage('answers')
  // This page finds the arguments cleared and the request removed, so `take` is not called again.
  openPage('answers')
  expect(take).toHaveBeenCalledTimes(1)
  expect([launchArguments(), storedValues.names()]).toEqual(['', []])
})

it('shows why there are no files, and ignores results meant for others', async () => {
  const uniCode = await pickAndLeave()
  // In turn: not JSON, JSON without a result, and a code for which no request is stored.
  for (const foreign of ['weixin://pay', 'null', '{"uniCode":7,"status":"success","data":"a"}']) {
    setLaunchArguments(foreign)
    openPage('answers')
    expect(launchArguments()).toBe(foreign)
  }
  setLaunchArguments(JSON.stringify({ uniCode, status: 'fail', msg: '文件已过期' }))
  openPage('answers')
  expect(dialogs.toast?.text).toBe('文件已过期')
  expect(take).not.toHaveBeenCalled()
})
