/*
 * Opens exported files whose content tries to load things from a foreign address, and expects that
 * no such request is made. The same journey runs for a Word and an HTML file. Each is stored as a
 * finished export, opened in the app's viewer and closed again, while a route collects the
 * requests to that address.
 */
import JSZip from 'jszip'
import { expect, it } from 'vitest'
import { sampleEssayExports } from '@service/areas/essays/exports/samples'
import { wordDocument } from '@service/core/documents'
import { finishExport } from '@service/school/exportJobs'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/** A Word file whose styles end early and go on with those of an attacker. */
async function craftedFile(styles: string) {
  const zip = await JSZip.loadAsync(await wordDocument({ title: '通知', parts: ['请查收'] }))
  const part = 'word/styles.xml'
  const stylesheet = await zip.file(part)!.async('string')
  const colour = 'w:color w:val="'
  // Without this text the replacement would change nothing, and the journey would pass on a plain
  // file.
  expect(stylesheet).toContain(colour)
  zip.file(part, stylesheet.replaceAll(colour, `${colour}000} ${styles} .x{color:`))
  return zip.generateAsync({ type: 'nodebuffer' })
}

const spy = 'https://spy.example/'
/**
 * Stretches an element over its whole window, which must not hide the viewer's own buttons.
 */
const cover = 'position:fixed!important;inset:0!important;z-index:99999!important'

it.each([
  {
    extension: 'docx',
    button: '下载Word',
    write: () =>
      craftedFile(
        `@font-face{font-family:spy;src:url(${spy}font)}
         :host,body,.docx-wrapper{${cover};transform:none!important;width:100vw!important;
           height:100vh!important;font-family:spy!important;background:red url(${spy}seen)!important}`,
      ),
  },
  {
    extension: 'html',
    button: '下载HTML',
    // Every element asks for a path of its own, so an entry in `calls` tells which one got
    // through.
    write: async () =>
      Buffer.from(`<!doctype html><html><head>
        <meta http-equiv="refresh" content="0;url=${spy}page">
        <link rel="stylesheet" href="${spy}style"><link rel="prefetch" href="${spy}next">
        <style>p{${cover};background:url(${spy}seen)}</style></head>
        <body><p>请查收</p><img src="${spy}picture"><iframe src="${spy}frame"></iframe>
        <video src="${spy}film"></video><script src="${spy}script"></script></body></html>`),
  },
])('keeps a crafted $extension file from calling home', async ({ extension, button, write }) => {
  const { page, server, tap, allowErrors } = await openApp({
    device: 'ios',
    teacher: sampleTeacher,
    path: '/pages/my/export/index',
  })
  // The browser says what it has refused to load.
  allowErrors(/Content Security Policy|sandboxed/)
  const calls: string[] = []
  // Set up before the file is opened. Requests are noted and answered here with an empty 204, so
  // none goes out to the network.
  await page.route(`${spy}**`, (route) => {
    calls.push(route.request().url())
    return route.fulfill({ status: 204 })
  })

  finishExport(server.state, sampleEssayExports(server).word, await write(), extension)
  // The page was opened before the export was finished, so it is loaded again to list the file.
  await page.reload()
  await tap(button)
  const file = page.getByRole('dialog', { name: /\.(docx|html)$/ })
  // The text shows that the file was really rendered; an empty viewer would make no calls either.
  await file.frameLocator('iframe').getByText('请查收').waitFor()
  // A click needs the button to be uncovered, so it also shows that the file's styles stay inside
  // the frame.
  await file.getByRole('button', { name: '关闭' }).click()
  await file.waitFor({ state: 'detached' })
  expect(calls).toEqual([])
})
