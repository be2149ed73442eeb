/*
 * Runs the app with separate hosts and checks that a picture can still be saved and that a logged
 * error still reaches the monitoring.
 */
import { expect, it } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { monitoringReports } from '@service/core/monitoring'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('saves a picture that it shows from another host, and reports errors to another host', async () => {
  const app = await openApp({ teacher: sampleTeacher, separateHosts: true })
  const { page, server, tap, allowErrors } = app
  // The copy in the cache, from showing the picture, may not be read.
  allowErrors(/\/storage\/\w+\.jpg/)
  await page.goto(`${server.url}/pages/zw/index?id=${sampleEssays(server).oldBookshop.id}`)
  await tap('查看原图')
  const viewer = page.getByRole('dialog', { name: '查看图片' })
  await viewer.getByAltText('大图').first().click({ button: 'right' })
  // Starts waiting for the download before the tap, since an event that fires earlier would be
  // missed.
  const [file] = await Promise.all([page.waitForEvent('download'), tap('保存图片')])
  expect(file.suggestedFilename()).toMatch(/^\w+\.jpg$/)

  // Has to be allowed before it is logged in the next step.
  allowErrors(/a broken page/)
  await page.evaluate(() => console.error('a broken page'))
  await expect
    .poll(() => JSON.stringify(monitoringReports(server.state)))
    .toContain('a broken page')
})
