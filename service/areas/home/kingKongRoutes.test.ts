// @vitest-environment node
import { expect, it } from 'vitest'
import type { KingKongCategory, KingKongItem } from '@/api/home/home'
import { startTestService } from '@service/testing'
import { marketing } from './marketingRoutes'
import { routes } from '@/config/routes'

const { server, call } = await startTestService()

/**
 * Returns the tiles of a list for one subject. Some lists group their tiles in categories and
 * others hold them directly, so an entry without funcConfigItems counts as a tile itself.
 */
async function offered(list: string, subject: string): Promise<KingKongItem[]> {
  const { data } = await call('GET', `/system/kingKong/${list}?subject=${subject}`)
  return (data as KingKongCategory[]).flatMap((entry) => entry.funcConfigItems ?? [entry])
}

const isServed = async (address?: string | null) => (await fetch(address ?? '')).ok

/** Whether the tile's target exists. */
async function hasTarget(item: KingKongItem) {
  // The app's routes are written without the leading slash that a tile has.
  if (item.appNativeUrl) return routes.some(({ path }) => `/${path}` === item.appNativeUrl)
  if (item.customUrl) return isServed(item.customUrl)
  // A mini program can't be opened from here, so a path is all that is asked for.
  if (item.miniProgramOriginalId) return Boolean(item.miniProgramPath)
  // What is left must be an agent. A compatible one needs a page that is served, any other just a
  // name.
  const { data } = await call('GET', `/user/agent/teaching/agent/detail/${item.agentId}`)
  return data.isCompatible ? isServed(data.htmlUrl) : Boolean(data.name)
}

it.each(['Chinese', 'English', 'Math', 'Kindergarten'])(
  'has a picture and a destination for everything that it offers for %s',
  async (subject) => {
    const lists = ['homeTopTool', 'xcxHomeConfig', 'template/xcx', 'classTool', 'classPage']
    const items = (await Promise.all(lists.map((list) => offered(list, subject)))).flat()
    // Each row starts with the tile's name, so a failure shows which tile lacks its picture or
    // target.
    const results = items.map(async (item) => [
      item.name,
      await isServed(item.imageUrl),
      await hasTarget(item),
    ])
    expect(await Promise.all(results)).toEqual(items.map(({ name }) => [name, true, true]))
  },
)

it('announces an activity only when activities are on, and serves its page', async () => {
  const announced = () => call('GET', '/user/marketing/popups/showList')
  expect((await announced()).data).toEqual([])
  // Switched on only after the first look, which has shown that nothing is announced by default.
  marketing(server.state).showsActivities = true
  const [{ imgUrl }] = (await announced()).data
  expect(await isServed(imgUrl)).toBe(true)
  expect(await isServed(`${server.url}/h5/pages/activity/index`)).toBe(true)
})
