/*
 * Mounts the page stack with one view component that serves all three routes and tells them apart
 * by name. Each page logs its hooks, and the sets `broken` and `slow` let the journey crash or
 * delay a page by that name. Before it hands out the view, the loader fetches an address, which
 * gives the journey a request to hold up or abort. `window.phone` exposes the page functions, the
 * dialogs and these shared objects.
 */
import 'vant/lib/index.css'
import '@/styles/tokens.css'
import '@/styles/base.css'
import { createApp, defineComponent, h, reactive, ref } from 'vue'
import * as dialogs from '@/platform/dialogs'
import DialogLayer from '@/platform/DialogLayer.vue'
import * as pages from '@/platform/pages'
import PageStack from '@/platform/pages/PageStack.vue'
import { ignoreStrayTaps } from '@/platform/strayTaps'

/*
 * A small app of its own on the real page stack: two tabs and a page that can be opened again and
 * again. The journey drives it through `window.phone` and reads what the pages write to `log`.
 */
const log: string[] = []
/** The names of the pages that throw when they render. */
const broken = reactive(new Set<string>())
/** The names of the pages that take a second to build. */
const slow = new Set<string>()

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/leaf': {
      /**
       * Seen from the leaf: it sends answers to its opener and receives the other two events from
       * it.
       */
      sends: { answer: string }
      receives: { hello: { text: string }; 'nobody listens': void }
    }
  }
}

const View = defineComponent(() => {
  const { route, query, opener } = pages.usePage<'pages/leaf'>()
  // The name in the query wins; otherwise the last part of the route serves, such as home for
  // pages/home.
  const name = query.name ?? route.split('/')[1]
  const text = ref('')
  if (slow.has(name)) {
    // The journey waits for this message to tap while the page is being built, so it has to come
    // before the loop.
    console.info(`building ${name}`)
    const end = performance.now() + 1000
    // Blocks the thread on purpose: a timer would let the browser handle taps in the meantime.
    while (performance.now() < end);
  }
  for (const [event, hook] of Object.entries({
    load: pages.onPageLoad,
    ready: pages.onPageReady,
    show: pages.onPageShow,
    hide: pages.onPageHide,
    unload: pages.onPageUnload,
  })) {
    // Leaves out what is empty: load with the text 1=%31 gives "a load 1=%31", while hide gives
    // just "a hide".
    hook(
      () => void log.push([name, event, event === 'load' && query.text].filter(Boolean).join(' ')),
    )
  }
  // Listens only once the page is ready, so a message sent earlier has to be kept for it. As this
  // hook is registered after the logging ones, "a ready" comes before "a heard".
  pages.onPageReady(() => {
    opener.on('hello', (data) => log.push(`${name} heard ${data.text}`))
  })
  // Catches the back button only while the field holds exactly this word.
  pages.useBackButton(
    () => text.value === 'unsaved',
    () => dialogs.askModal({ content: 'leave?' }),
  )
  // Emits after going back, to try the channel of a closed page. A false result of emit means that
  // the opener no longer listens.
  const answer = async () => {
    await pages.goBack()
    if (!opener.emit('answer', `from ${name}`)) log.push(`${name} was not heard`)
  }
  return () => {
    // Read while rendering, so that adding a name to the reactive set also crashes a page that is
    // already open.
    if (broken.has(name)) throw new Error(`${name} is broken`)
    return h('div', { style: 'height: 3000px' }, [
      h('h2', name),
      h('input', {
        'aria-label': name,
        value: text.value,
        onInput: (event: Event) => (text.value = (event.target as HTMLInputElement).value),
      }),
      h('button', { onClick: answer }, `${name} answers and goes`),
      h('button', { onClick: () => pages.openPage('/pages/leaf?name=opened') }, `${name} opens`),
    ])
  }
})

/**
 * Holds the same log and sets that the view uses, not copies, so the journey's changes reach the
 * pages.
 */
const phone = { ...pages, ...dialogs, log, broken, slow }
export type Phone = typeof phone
Object.assign(window, { phone })
ignoreStrayTaps()
const failure = ({ message, retry }: { message: string; retry: () => void }) =>
  h('button', { onClick: retry }, `${message}，点击重试`)
createApp({ render: () => [h(PageStack, null, { failure }), h(DialogLayer)] }).mount('#app')
void pages.startPages({
  appName: 'Pages',
  routes: ['home', 'other', 'leaf'].map((name) => ({ path: `pages/${name}`, title: name })),
  tabs: ['home', 'other'].map((name) => ({
    path: `pages/${name}`,
    text: name,
    icon: 'data:,',
    selectedIcon: 'data:,',
  })),
  // Goes through the network each time it is called, so a route on /view decides whether the page
  // appears, hangs or fails.
  load: async () => {
    await fetch('/view')
    return View
  },
})
