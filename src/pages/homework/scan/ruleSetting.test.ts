/*
 * Mounts the page of rule templates over a small stubbed store and checks what it sends and shows
 * when saving, adding or deleting. The whole list is sent at each save, so the tests change the
 * stored list or its reply codes behind the page's back and make sure that nothing gets
 * overwritten by a stale or unread list. They also cover the page being opened from the homework
 * form.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import RuleEditor from './components/rules/RuleEditor.vue'
import RuleSetting from './ruleSetting.vue'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

const templates = ['甲', '乙'].map((ruleName) => ({
  ruleName,
  ruleItems: [{ itemName: '好', points: 1 }],
}))

async function openRules(loaded: unknown = templates, opener?: string) {
  // Tests change these replies after the page has loaded: loads answers GET requests, saves all
  // others.
  const service = { loads: { code: 200, data: loaded }, saves: { code: 200 } }
  const calls = stubService(({ method, body }) => {
    if (method === 'GET') return service.loads
    // A successful save becomes the content of the next load, as with a real store. A failed one
    // leaves the stored list as it was.
    if (service.saves.code === 200) service.loads.data = (body as { templates: unknown }).templates
    return service.saves
  })
  const address = '/pages/homework/scan/ruleSetting'
  await openTestPage(opener ?? address)
  // With an opener, the rule page lies on top of it in the page stack, which is how the page can
  // tell where it was opened from.
  if (opener) await openPage(address)
  const page = mount(RuleSetting, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  return {
    service,
    page,
    shown: () => page.findAll('.cover-all').map((card) => card.attributes('aria-label')),
    /** The names in each list that was sent. */
    sent: () =>
      calls
        .filter(({ method }) => method === 'POST')
        .map(({ body }) => (body as { templates: typeof templates }).templates)
        .map((list) => list.map(({ ruleName }) => ruleName)),
    async tap(name: string) {
      const button = page
        .findAll('button')
        .find((button) => [button.text(), button.attributes('aria-label')].includes(name))
      await button!.trigger('click')
      await flushPromises()
    },
  }
}

it('keeps the rules that a colleague has changed meanwhile', async () => {
  const { service, page, shown, sent, tap } = await openRules()
  const [first, second] = templates
  // Behind the page's back the order is reversed and 甲 is renamed to 丁, while the page still shows
  // 甲 and 乙.
  service.loads.data = [second, { ...first, ruleName: '丁' }]
  await tap('新增规则')
  const added = { ruleCode: '', ruleName: ' 丙 ', ruleItems: [] }
  page.getComponent(RuleEditor).vm.$emit('save', added)
  await flushPromises()
  expect(dialogs.toast?.text).toBe('规则已新增')
  // Spreading sent() also proves that there was exactly one save. 丁 survives, the old 甲 doesn't
  // return, and 丙 has lost its blanks.
  expect([...sent(), shown()]).toEqual(Array(2).fill(['乙', '丙', '丁']))
})

it('saves nothing over a list that it cannot read', async () => {
  const { service, shown, sent, tap } = await openRules()
  // The reply still carries the templates, but its code makes it a failed load, so saving must
  // stop before anything is sent.
  service.loads.code = 500
  await tap('保存配置')
  expect([sent(), shown()]).toEqual([[], ['甲', '乙']])
  expect(dialogs.toast?.text).toBe('规则保存失败，请稍后重试')
})

it('offers to take a template only where a homework is being written', async () => {
  // The hint depends on the page underneath: it is missing when the rule page was opened alone and
  // present above the homework form.
  const hint = '点击模板即可应用到当前作业'
  expect((await openRules()).page.text()).not.toContain(hint)
  expect((await openRules(templates, '/pages/homework/scan/new')).page.text()).toContain(hint)
})

it('puts a template back that could not be deleted', async () => {
  const { service, shown, sent, tap } = await openRules()
  service.saves.code = 500
  await tap('删除甲')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // The shortened list was sent and refused, so 甲 must be on the page again.
  expect([sent(), shown()]).toEqual([[['乙']], ['甲', '乙']])
  expect(dialogs.toast?.text).toBe('删除失败，请稍后重试')
})

it('saves neither an empty list nor one that has not loaded', async () => {
  const { sent, tap } = await openRules([])
  await tap('保存配置')
  expect([sent(), dialogs.toast?.text]).toEqual([[], '请至少新增一套规则'])
  // Null is a failed load, unlike the empty list above. The page then offers a retry and no button
  // for saving.
  const failed = await openRules(null)
  expect(failed.page.findAll('button').map((button) => button.text())).toEqual(['', '', '重试'])
})
