import type { Page } from 'playwright-core'
import type { VNode } from 'vue'

/** Sends the page on top what its opener would: like the opener, once the page is mounted. */
export async function sendAsOpener(page: Page, messages: object) {
  await page.locator('section.page:not([inert])').waitFor()
  await page.evaluate(emitToTopPage, messages)
}

/** The built app exposes no page stack, so the page is looked up in Vue's tree. */
function emitToTopPage(messages: object) {
  function findPage(node: VNode): VNode | undefined {
    if (node.props?.page?.opener) return node
    const children = node.component ? [node.component.subTree] : node.children
    if (Array.isArray(children)) return (children as VNode[]).map(findPage).findLast(Boolean)
  }
  const root = document.querySelector('#app') as unknown as { _vnode: VNode }
  const openersEnd = findPage(root._vnode)!.props!.page.opener.other
  for (const [name, data] of Object.entries(messages)) openersEnd.emit(name, data)
}
