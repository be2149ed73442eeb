/*
 * Drives the page stack in a browser and checks the order of the page hooks, the browser's
 * history, the messages between pages, dialogs, and pages that crash or don't load. run() sends a
 * function into the browser, where it calls the small app through window.phone. What the pages do
 * comes back through phone.log, which log() empties as it reads; a bare `await log()` therefore
 * drops earlier entries, so that the next comparison starts clean. beforeEach opens a new browser
 * page at home for each test.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, it } from 'vitest'
import type { Channel } from '@/platform/pages/channel'
import type { Phone } from './pageStack/main'
import { slowDown } from '@e2e/support/phone'
import { serveSmallApp } from '@e2e/support/smallApp'

/** What every page of the app relies on, tried on the small app in pageStack/. */
const app = serveSmallApp('e2e/platform/pageStack')
let page: Page

beforeEach(async () => {
  page = await app.newPage({ reducedMotion: 'reduce' })
  await page.goto(app.url())
  await page.getByRole('heading', { name: 'home' }).first().waitFor()
})

/**
 * The function travels as text, so it can use its parameter and the browser's globals, but no
 * variable of this file. A promise that it returns is awaited; a job that opens a dialog uses
 * `void`, since it would otherwise wait for an answer that only later steps give.
 */
const run = <T>(job: (phone: Phone) => T) =>
  page.evaluate(`(${job})(window.phone)`) as Promise<Awaited<T>>
/** What the pages have logged since the last call. */
const log = () => run((phone) => phone.log.splice(0))
const field = (name: string) => page.getByLabel(name, { exact: true })
/**
 * Hidden elements have no role, so the pages kept beneath don't count. The call fails if two such
 * headings are visible at once.
 */
const topTitle = () => page.getByRole('heading', { level: 2 }).textContent()

it('keeps the pages beneath, and the same page may be open twice', async () => {
  await field('home').fill('half a sentence')
  await page.locator('main').evaluate((main) => (main.scrollTop = 700))
  await log()

  // The value holds an equals sign and an escape, and the page has to get both untouched: 1=%31,
  // not 1=1.
  await run((phone) => phone.openPage('/pages/leaf?name=a&text=1=%31'))
  await field('a').fill('first')
  await run((phone) => phone.openPage('/pages/leaf?name=b'))
  // Same route as the page beneath, but with a state of its own: what was typed into a isn't here.
  expect(await field('b').inputValue()).toBe('')
  // A new page loads before the old one hides, and is ready before it shows.
  expect(await log()).toEqual([
    'a load 1=%31',
    'home hide',
    'a ready',
    'a show',
    'b load',
    'a hide',
    'b ready',
    'b show',
  ])

  // The browser's button doesn't wait for the app to react, hence the poll. phone.goBack() below
  // resolves when the page beneath is back, so its result is checked at once.
  await page.goBack()
  await expect.poll(() => field('a').inputValue()).toBe('first')
  await run((phone) => phone.goBack())
  expect(await field('home').inputValue()).toBe('half a sentence')
  expect(await page.locator('main').evaluate((main) => main.scrollTop)).toBe(700)
  // On the way back, the page beneath shows before the one above unloads.
  expect(await log()).toEqual(['a show', 'b unload', 'home show', 'a unload'])
})

it('carries messages both ways, before anybody listens and after the sender has gone', async () => {
  await run(async (phone) => {
    const leaf = await phone.openPage('/pages/leaf?name=a', {
      on: { answer: (text: string) => phone.log.push(`home heard ${text}`) },
    })
    // No page listens for this event; emitting it must do no harm.
    leaf.emit('nobody listens')
    leaf.emit('hello', { text: 'hello' })
  })
  // The button goes back first and emits afterwards, so the answer comes from a page that is
  // already closed.
  await page.getByRole('button', { name: 'a answers and goes' }).click()
  await expect.poll(topTitle).toBe('home')
  expect(await log()).toEqual(expect.arrayContaining(['a heard hello', 'home heard from a']))
})

it('starts a crashed page anew, with its hooks and the messages of its opener', async () => {
  const retry = page.getByRole('button', { name: '页面出错了，点击重试' })
  // Keeps the channel in the browser and only a handle here, so that messages before and after the
  // crash go through the same channel.
  const leaf = await page.evaluateHandle<Channel>(`phone.openPage('/pages/leaf?name=a')`)
  const say = (text: string) => leaf.evaluate((leaf, text) => leaf.emit('hello', { text }), text)
  await say('first')
  await field('a').fill('unsaved')
  // The set is reactive, so the page renders again and throws at once.
  await run((phone) => void phone.broken.add('a'))
  // The page is still broken at this first retry, so it fails again and the button has to come
  // back.
  await retry.click()
  await retry.waitFor()

  await run((phone) => phone.broken.clear())
  await log()
  await retry.click()
  await field('a').waitFor()
  await say('second')
  // The new page gets the message from before the crash again, once it is ready, and the opener's
  // old channel reaches it too.
  expect(await log()).toEqual(['a load', 'a ready', 'a heard first', 'a show', 'a heard second'])
  // The crashed form no longer intercepts the back button.
  await page.goBack()
  await expect.poll(topTitle).toBe('home')
})

it('tells a page that its opener, which has crashed beneath it, no longer listens', async () => {
  await run(async (phone) => {
    await phone.openPage('/pages/leaf?name=a', { on: { answer: () => phone.log.push('heard') } })
    phone.broken.add('home')
  })
  await page.getByRole('button', { name: 'a answers and goes' }).click()
  // Reads the log without emptying it, as the poll may look several times and the next line needs
  // all the entries.
  await expect.poll(() => run((phone) => phone.log)).toContain('a was not heard')
  expect(await log()).not.toContain('heard')
})

it('refuses what cannot be opened and opens once what is tapped twice', async () => {
  // None of these can work from home: an unknown route, another host, two attempts to reach a tab
  // without switchTab, a switch to a page that is no tab, and a step back with nothing beneath.
  const refused = await run((phone) =>
    Promise.allSettled([
      phone.openPage('/pages/unknown'),
      phone.openPage('//elsewhere.example/pages/leaf'),
      phone.openPage('/pages/other'),
      phone.replacePage('/pages/other'),
      phone.switchTab('/pages/leaf'),
      phone.goBack(),
    ]).then((results) => results.map(({ status }) => status)),
  )
  expect(new Set(refused)).toEqual(new Set(['rejected']))

  await page.getByRole('button', { name: 'home opens' }).dblclick()
  await expect.poll(topTitle).toBe('opened')
  // A single step back leads home, so the double tap has opened one page, not two.
  await run((phone) => phone.goBack())
  expect(await topTitle()).toBe('home')

  // Both calls are made in the same moment; the first one wins and the second is refused.
  const [, second] = await run((phone) =>
    Promise.allSettled(['a', 'b'].map((name) => phone.openPage(`/pages/leaf?name=${name}`))),
  )
  expect(second.status).toBe('rejected')
  expect(await topTitle()).toBe('a')
})

it('takes no taps on a new page before it has been painted', async () => {
  await run((phone) => void phone.slow.add('opened'))
  // Measured beforehand and clicked by coordinates, because a click on a locator would wait for
  // the button, while this tap has to land during the building.
  const { x, y } = (await page.getByRole('button', { name: 'home opens' }).boundingBox())!
  const tap = () => page.mouse.click(x + 5, y + 5)
  // The slow page logs to the console as it begins to build. Listening starts before the first
  // tap, and the second tap follows that message.
  const isBuilding = page.waitForEvent('console')
  await Promise.all([tap(), isBuilding.then(tap)])
  // The new page has its buttons in the same place.
  await expect.poll(topTitle).toBe('opened')
  // Had the second tap counted, another page would lie in between and this step would not reach
  // home.
  await run((phone) => phone.goBack())
  expect(await topTitle()).toBe('home')
})

it('leads forward to a page left by going back, never to one that was closed', async () => {
  await run((phone) => phone.openPage('/pages/leaf?name=a'))
  await page.goBack()
  await expect.poll(topTitle).toBe('home')
  await page.goForward()
  await expect.poll(topTitle).toBe('a')

  await run((phone) => phone.switchTab('/pages/other'))
  await log()
  // Waits until the browser has really moved. Without that, the unchanged title below would prove
  // nothing.
  await page.evaluate(
    () =>
      new Promise((resolve) => {
        addEventListener('popstate', () => resolve(0))
        history.forward()
      }),
  )
  // The browser stepped to the entry of the closed page, so the app has to return to the address
  // of the tab, without running a hook.
  await expect.poll(() => page.evaluate(() => location.pathname)).toBe('/pages/other')
  expect([await topTitle(), await log()]).toEqual(['other', []])
})

it('closes the pages beneath that a replaced page was reached through', async () => {
  await run(async (phone) => {
    for (const name of ['a', 'b', 'c']) await phone.openPage(`/pages/leaf?name=${name}`)
    // Replaces c and also closes a and b, which have the listed route. One step back from done
    // therefore leads home.
    await phone.replacePage('/pages/leaf?name=done', { closes: ['pages/leaf'] })
  })
  expect(await topTitle()).toBe('done')
  await log()
  await page.goBack()
  // Each attempt of the poll empties the log, so it passes only when both entries are read
  // together.
  await expect.poll(log).toEqual(['home show', 'done unload'])
  await page.goForward()
  await expect.poll(topTitle).toBe('done')
})

it('goes back through more pages than a browser remembers', async () => {
  await run(async (phone) => {
    // Browsers limit the history of a tab, Chromium to 50 entries, so 60 pages don't fit.
    for (let page = 1; page <= 60; page += 1) await phone.openPage(`/pages/leaf?name=${page}`)
    // Runs for 60 down to 6, which makes 55 steps back and leaves page 5 on top.
    for (let page = 60; page > 5; page -= 1) await phone.goBack()
  })
  expect(await topTitle()).toBe('5')
  await run((phone) => phone.switchTab('/pages/home'))
  expect(await topTitle()).toBe('home')
})

it('keeps tabs as they were left, and closes the pages above them', async () => {
  await field('home').fill('kept')
  await run((phone) => phone.openPage('/pages/leaf'))
  await run((phone) => phone.switchTab('/pages/other'))
  expect(await topTitle()).toBe('other')
  await page.getByRole('link', { name: 'home' }).click()
  await expect.poll(() => field('home').inputValue()).toBe('kept')
  // Home is on top again with nothing beneath, since switching tabs has closed the leaf.
  await expect(run((phone) => phone.goBack())).rejects.toThrow('no page beneath')

  // Unlike switching tabs, a relaunch builds home anew, so the kept text is gone.
  await run((phone) => phone.relaunch('/pages/home'))
  expect(await field('home').inputValue()).toBe('')
})

it('comes back after a reload, and builds the pages beneath when they are shown', async () => {
  await run((phone) => phone.openPage('/pages/leaf?name=a'))
  await run((phone) => phone.openPage('/pages/leaf?name=b'))
  await page.reload()
  await expect.poll(topTitle).toBe('b')
  // Only the top page is built after the reload; a has logged nothing yet.
  expect(await log()).toEqual(['b load', 'b ready', 'b show'])
  await run((phone) => phone.goBack())
  await expect.poll(topTitle).toBe('a')
})

it('rebuilds the pages beneath, so that the next teacher sees nothing of the last', async () => {
  await field('home').fill('of the first teacher')
  await run((phone) => phone.openPage('/pages/leaf'))
  // Home would otherwise keep its text while the leaf lies above it, as the first test shows.
  await run((phone) => phone.rebuildPagesBeneath())
  await run((phone) => phone.goBack())
  expect(await field('home').inputValue()).toBe('')
})

it('closes a dialog by the back button, which then leaves the page alone', async () => {
  await run((phone) => phone.openPage('/pages/leaf'))
  await run((phone) => {
    // Logs the answer whenever it comes, so the test can press back while the question is still
    // open.
    void phone.askModal({ content: 'sure?' }).then((answer) => phone.log.push(answer))
  })
  await page.getByText('sure?').waitFor()
  await log()
  await page.goBack()
  await expect.poll(log).toEqual(['dismissed'])
  expect(await topTitle()).toBe('leaf')
  await page.goBack()
  await expect.poll(topTitle).toBe('home')

  // From the first page, the back button leaves the app.
  await run((phone) => void phone.chooseAction({ one: () => {} }))
  await page.getByText('one').waitFor()
  await page.goBack()
  await page.getByText('one').waitFor({ state: 'hidden' })
  expect(await topTitle()).toBe('home')
  // Opens and closes a page once more: the closed dialog must not leave anything in the history
  // that uses up a press.
  await run((phone) => phone.openPage('/pages/leaf'))
  await page.goBack()
  await expect.poll(topTitle).toBe('home')
})

it('closes a dialog and its page with two quick presses of back, on a slow phone too', async () => {
  // Slows the page down, so that the second press is likelier to come while the app still handles
  // the first. Ten rounds also show whether one leaves something behind for the next.
  await slowDown(page, 6)
  for (let round = 0; round < 10; round += 1) {
    await run((phone) => phone.openPage('/pages/leaf'))
    await run((phone) => void phone.askModal({ content: 'sure?' }))
    await page.getByText('sure?').waitFor()
    await page.goBack()
    await page.goBack()
    await expect.poll(topTitle).toBe('home')
    // The title alone isn't enough: the address has to have followed it.
    expect(new URL(page.url()).pathname).toBe('/pages/home')
  }
})

it('goes back at the first press after a reload has closed a dialog', async () => {
  await run((phone) => phone.openPage('/pages/leaf'))
  await run((phone) => void phone.askModal({ content: 'sure?' }))
  await page.getByText('sure?').waitFor()
  await page.reload()
  // Waits until the current history entry isn't marked as spare, so that the next press acts on
  // the page and isn't used up by what the dialog left.
  await page.waitForFunction(() => !history.state.spare)
  await page.goBack()
  await expect.poll(topTitle).toBe('home')
})

it('keeps a page with unsaved work open at every press of back, without adding to the history', async () => {
  await run((phone) => phone.openPage('/pages/leaf?name=a'))
  await field('a').fill('unsaved')
  await run((phone) => phone.openPage('/pages/leaf?name=b'))
  // After a pushState here, a browser's back button would leave the app.
  await page.evaluate(() => (history.pushState = () => void (document.body.textContent = '')))
  await page.goBack()
  await expect.poll(topTitle).toBe('a')
  // The presses alternate: the first asks, the second dismisses the question, the third asks
  // again, the fourth dismisses it.
  for (const state of ['visible', 'hidden', 'visible', 'hidden'] as const) {
    await page.goBack()
    await page.getByText('leave?').waitFor({ state })
    // Each press moves off the spare entry, and the app must be back on one before the next press
    // can be caught.
    await page.waitForFunction(() => history.state.spare)
  }
  expect(await field('a').inputValue()).toBe('unsaved')
  // A step back from code isn't held up by the unsaved text; only the browser's button asks.
  await run((phone) => phone.goBack())
  expect(await topTitle()).toBe('home')
})

it('lets the teacher leave a page that does not load, and try again where it failed', async () => {
  // This handler never answers, so the page stays loading, unlike the aborted request further
  // down, which fails at once.
  await page.route('**/view', () => {})
  await run((phone) => phone.openPage('/pages/leaf'))
  await page.getByRole('button', { name: '返回' }).filter({ visible: true }).click()
  expect(await topTitle()).toBe('home')

  await page.unroute('**/view')
  await page.route('**/view', (route) => route.abort())
  // Clears what the app has stored in the history entry, so the reload starts without it.
  await page.evaluate(() => history.replaceState(null, ''))
  await page.reload()
  const retry = page.getByRole('button', { name: '页面加载失败，点击重试' })
  await retry.waitFor()
  await page.unroute('**/view')
  await retry.click()
  await expect.poll(topTitle).toBe('home')
})

it('closes everything also after a web page in a frame has gone from page to page', async () => {
  await run((phone) => phone.openPage('/pages/leaf'))
  for (const address of ['/a', '/b', '/c']) {
    await page.evaluate(async (src) => {
      const frame = document.querySelector('iframe') ?? document.createElement('iframe')
      frame.src = src
      // A frame that is moved in the document forgets its history.
      if (!frame.isConnected) document.body.append(frame)
      // Each address has to finish loading before the next is set, so that the frame's moves
      // become entries in the history it shares with the page.
      await new Promise((resolve) => (frame.onload = resolve))
    }, address)
  }
  await run((phone) => phone.switchTab('/pages/other'))
  await page.goBack()
  // One step back leaves the app altogether, so neither the leaf nor the frame's addresses are
  // left in the history.
  expect(page.url()).toBe('about:blank')
})

it('lets a dialog be answered while something is loading', async () => {
  await run((phone) => {
    phone.showLoading('loading')
    void phone.askModal({ content: 'sure?' }).then((answer) => phone.log.push(answer))
  })
  await log()
  // The click needs a button that nothing covers, so it fails if the loading indicator lies above
  // the dialog.
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(log).toEqual(['confirmed'])
})

it('does not take a double tap for the answers to two dialogs', async () => {
  // Both questions are asked at once, and the second appears when the first is answered, in the
  // same place as the double tap.
  await run((phone) => {
    for (const content of ['delete?', 'really?']) {
      void phone.askModal({ content }).then((answer) => phone.log.push(answer))
    }
  })
  await log()
  await page.getByRole('button', { name: '确定' }).dblclick()
  await page.getByText('really?').waitFor()
  // One entry only: the second click has not answered the question that came up under it.
  expect(await log()).toEqual(['confirmed'])
})
