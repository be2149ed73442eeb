/*
 * Follows an update from the choice of its kind, through the dialog that offers it, to the outcome
 * of a hot update. The calls that open a dialog are not awaited, since they end only after an
 * answer: `flushPromises` brings them as far as the dialog, and `answer` lets them go on.
 */
import { flushPromises } from '@vue/test-utils'
import { describe, expect, it, vi, type MockInstance } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { checkAppUpdate, installWgtUpdate, newestUpdate } from './updateUtils'

/**
 * Everything is newer than the installed 330, so each case below takes away or lowers just what it
 * is about.
 */
const all = { iosVersion: 340, version: 340, wgtVersion: 340, wgtFileUrl: 'https://a.cn/a.wgt' }

// With all three newer, the full update wins over the resources. An installed 340 equals the
// offered version and gets nothing.
it.each([
  ['ios', 330, all, 'store'],
  ['android', 330, all, 'package'],
  ['mac', 330, all, 'resources'],
  ['ios', 330, { ...all, iosVersion: 330 }, 'resources'],
  ['android', 330, { ...all, version: undefined }, 'resources'],
  ['mac', 330, { ...all, wgtFileUrl: undefined }, 'none'],
  ['android', 340, all, 'none'],
  ['ios', 330, {}, 'none'],
] as const)('%s with %i installed', (platform, installed, versions, update) => {
  expect(newestUpdate(versions, platform, installed)).toBe(update)
})

describe('the dialog', () => {
  let open: MockInstance

  async function check(platform: string, versions: object) {
    sessionStorage.setItem('device', `${platform},version:330`)
    open = vi.spyOn(window, 'open').mockReturnValue(null)
    stubService(() => ({ code: 200, data: versions }))
    void checkAppUpdate()
    await flushPromises()
    return dialogs.modals[0]
  }

  it('leads to the store once for each version, and a forced one can be refused', async () => {
    const forced = { ...all, iosForceUpdate: true }
    const dialog = await check('ios', forced)
    expect(dialog.confirmText).toBe('去更新')
    // The forced flag must not take the refusal away.
    expect(dialog.showCancel).not.toBe(false)
    dialog.answer('confirmed')
    await flushPromises()
    expect(open).toHaveBeenCalledOnce()

    // 340 was stored once the dialog was answered, so it is not asked about again; 350 differs
    // from it and is.
    expect(await check('ios', forced)).toBeUndefined()
    const next = await check('ios', { ...forced, iosVersion: 350 })
    expect(next.title).toBe('发现新版本')
    next.answer('refused')
  })

  // Each case needs a device that has not been offered 340 yet, or no dialog would open. A package
  // without an address ends quietly, with neither a window nor a toast.
  it.each([
    ['https://a.cn/a.apk', 1, undefined],
    ['http://a.cn/a.apk', 0, '下载失败'],
    [undefined, 0, undefined],
  ])('hands the package %s to the phone', async (fileUrl, opened, toast) => {
    const dialog = await check('android', { ...all, apkInfo: { versionName: '3.1', fileUrl } })
    expect(dialog).toMatchObject({ title: '发现新版本 v3.1' })
    dialogs.toast = undefined
    dialog.answer('confirmed')
    await flushPromises()
    expect(open).toHaveBeenCalledTimes(opened)
    expect(dialogs).toMatchObject({ toast: toast && { text: toast } })
  })
})

/**
 * The script's address is what tells one release from another here.
 */
const release = (script: string) => `<div id=app></div><script type=module src=${script}></script>`

// In order: another release, the one that is running, a page that is not the app, and no reply.
it.each([
  [release('/new.js'), '更新完成', undefined],
  [release('/running.js'), undefined, '当前已是最新版本'],
  ['<form>Wi-Fi</form>', '更新失败', undefined],
  [undefined, undefined, '下载失败'],
])('an update that gives %s', async (page, title, toast) => {
  document.body.innerHTML = release('/running.js')
  dialogs.toast = undefined
  stubService(() => {
    if (!page) throw new Error('offline')
    return page
  })
  void installWgtUpdate(all.wgtFileUrl, 340)
  await flushPromises()
  expect(dialogs.modals[0]?.title).toBe(title)
  expect(dialogs).toMatchObject({ toast: toast && { text: toast } })
  // Refusing the restart lets the pending call end. Two of the cases have no dialog to answer.
  dialogs.modals[0]?.answer('refused')
})
