/*
 * Runs `npm start` as a developer would, reads the address and the sign-in data from its output,
 * and signs in with them.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { it, onTestFinished } from 'vitest'
import { openPhone } from '@e2e/support/harness'
import { waitTimeout } from '@e2e/support/timeouts'

it('npm start prints where the app is, and a teacher who can sign in there', async () => {
  // Port 0 lets the system choose a free port, so the address is known only from the printed line.
  const npm = spawn('npm', ['start', '--silent'], { env: { ...process.env, PORT: '0' } })
  onTestFinished(() => void npm.kill())
  const [line] = await once(npm.stdout, 'data')
  // Without a match all three stay undefined. The skipped first element is the whole matched text.
  const [, url, phone, password] =
    /^Gradwyn: (http:\S+) .*phone (\d+), password (\S+)\)$/m.exec(line) ?? []

  // The development server compiles each module when it is first requested.
  const app = await openPhone(url, { teacher: { phone, password }, timeout: 6 * waitTimeout })
  await app.seeTab('首页')
  // The service announces an activity.
  await app.tap('关闭')
  await app.openTab('我的')
  await app.see('退出登录')
})
