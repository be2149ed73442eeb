/*
 * Mounts the home page for a signed-in teacher and reads from the recorded requests what it loads
 * and in which order. The stub's reply decides how far the page gets: by default it stays pending,
 * so whatever waits for an answer never goes out.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import BottomSheet from '@/components/ui/BottomSheet.vue'
import { appEvents } from '@/platform/appEvents'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import IdentitySelector from './components/IdentitySelector.vue'
import HomePage from './index.vue'

/**
 * The test page has to be open before mounting, because the home page is given the top page of the
 * stack.
 */
async function openHome(reply: () => unknown = () => new Promise(() => {})) {
  await openTestPage('/pages/index/index')
  useUserStore().setLoginInfo({
    token: 'token',
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  })
  const calls = stubService(reply)
  const page = mount(HomePage, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  return { calls, page }
}

it('requests the list first, then the tiles, then what the first screen does not show', async () => {
  const { calls } = await openHome()

  const wanted = ['/homePage', '/homeTopTool', '/identify/stages']
  // Reduces the requests to the three of interest, in the order sent; the query is cut off first
  // and other requests are dropped.
  const requested = calls.flatMap(
    ({ path }) => wanted.find((end) => path.split('?')[0].endsWith(end)) ?? [],
  )
  expect(requested).toEqual(wanted)
  // The comparison above ignores other requests, so this makes sure that none of them precedes the
  // list.
  expect(calls[0].path).toMatch(/homePage$/)
})

it('loads the tiles again once the identity is saved, by which the service chooses them', async () => {
  useIdentityStore().setIdentity({ stage: 'PRIMARY', subject: 'English', role: 'TEACHER' })
  const { calls } = await openHome(() => ({ code: 200, data: [] }))
  await flushPromises()
  // The pattern has no groups, so a match is an array of one string, which flatMap unpacks;
  // requests without a match vanish.
  const sent = calls.flatMap(({ path }) => /homeTopTool|identify\/save/.exec(path) ?? [])
  expect(sent).toEqual(['homeTopTool', 'identify/save', 'homeTopTool'])
})

it('asks for a missing identity again, and saves it before the tiles load', async () => {
  const { calls, page } = await openHome()
  const selector = page.getComponent(IdentitySelector)
  selector.vm.close()
  // The selector was closed without a choice, and the recovered network must bring it back.
  appEvents.emit('networkRecovered')
  await flushPromises()
  expect(selector.getComponent(BottomSheet).props('show')).toBe(true)

  calls.length = 0
  useIdentityStore().setIdentity({ stage: 'PRIMARY', subject: 'English', role: 'TEACHER' })
  selector.vm.$emit('confirm', { stage: 'PRIMARY', subject: 'English' })
  await flushPromises()
  // The save stays unanswered, so a request for the tiles here would mean that they hadn't waited
  // for it.
  expect(calls.map(({ path }) => path)).toEqual(['/user/auth/identify/save'])
})
