/*
 * Measures what the home tab loads at first, and checks that pages loaded on demand are fetched
 * ahead and still open, styles included, after a file has failed to load. The failures are faults
 * set on the server's asset paths, and the last two tests clear them before the tap that has to
 * succeed.
 */
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { firstLoadBudget, measureFirstLoad } from '@e2e/support/firstLoad'
import { openApp } from '@e2e/support/harness'

it(`shows the home tab with less than ${firstLoadBudget} KB`, async () => {
  const { page } = await openApp({ teacher: sampleTeacher })
  const kilobytes = await measureFirstLoad(page)
  // The view library alone is larger: anything less was not measured.
  expect(kilobytes).toBeGreaterThan(40)
  expect(kilobytes, 'load what the home tab does not need with import()').toBeLessThan(
    firstLoadBudget,
  )
})

it('loads the page of a tile before the tap', async () => {
  const app = await openApp({ teacher: sampleTeacher })
  await expect
    .poll(() =>
      app.page.evaluate(() =>
        performance
          .getEntriesByType('resource')
          .some(({ name }) => /\/zw-upload-.*\.js$/.test(name)),
      ),
    )
    .toBe(true)
  // Lets running downloads finish first, so that the faults below don't hit them.
  await app.page.waitForLoadState('networkidle')

  // From here on scripts and styles fail, so the page can open only with what has been loaded
  // already.
  app.server.faults.add({ path: /\/assets\/.*\.(js|css)$/, kind: 'notJson' })
  app.allowErrors(/502/)
  await app.tap('作文批改')
  await app.see('添加下一份作文')
})

it.each([
  ['its script', /\/assets\/zw-upload-.*\.js$/],
  ['its styles', /\/assets\/zw-upload-.*\.css$/],
])('opens a page, with its styles, after %s failed to load', async (_, path) => {
  const app = await openApp({ teacher: sampleTeacher, firstLaunch: true })
  app.allowErrors(/502/, /Failed: download/)
  app.server.faults.add({ path, kind: 'notJson' })
  // Starts listening before the tap, so that a preload which fails at once isn't missed.
  const failedPreload = app.page.waitForResponse((reply) => reply.status() === 502)
  await app.tap('同意')
  await failedPreload
  await app.tap('作文批改')
  await app.see('打开失败')

  app.server.faults.clear()
  await app.tap('作文批改')
  await app.see('添加下一份作文')
  const sheets = await app.page.evaluate(() => [...document.styleSheets].map(({ href }) => href))
  // The text of a page can appear without its styles, so the style sheet is checked on its own.
  expect(sheets).toContainEqual(expect.stringMatching(/\/zw-upload-.*\.css$/))
})

it('opens a page with the styles that it shares with a viewer which failed to load', async () => {
  const app = await openApp({ teacher: sampleTeacher, firstLaunch: true })
  app.allowErrors(/502/)
  app.server.faults.add({ path: /\/assets\/common-.*\.css$/, kind: 'notJson' })
  await app.tap('同意')
  await app.page.getByRole('button', { name: '第1页', exact: true }).first().click()
  await app.see('打开失败')

  app.server.faults.clear()
  await app.tap('作文批改')
  await app.see('添加下一份作文')
  // Counts only sheets that have rules, so that one which is in the document but came without
  // content isn't taken for loaded.
  const loadedSheets = await app.page.evaluate(() =>
    [...document.styleSheets].filter(({ cssRules }) => cssRules.length).map(({ href }) => href),
  )
  expect(loadedSheets).toContainEqual(expect.stringMatching(/\/common-.*\.css$/))
})
