/*
 * Starts a small app whose pages each give the inspector something known to find, or something
 * harmless that it must leave alone. An entry of `setups` is a component's setup function under
 * its page name: the outer function runs once and creates refs and hooks, the inner one renders.
 * The names become the routes, and `load` turns the entry for a requested path into a component.
 * The inspector's journey opens the pages by these names, so a renamed entry has to be renamed
 * there too.
 */
import 'vant/lib/index.css'
import '@/styles/tokens.css'
import '@/styles/base.css'
import { Loading } from 'vant'
import { createApp, defineComponent, h, onMounted, ref, type VNodeChild } from 'vue'
import App from '@/App.vue'
import BottomSheet from '@/components/ui/BottomSheet.vue'
import FailureView from '@/components/ui/FailureView.vue'
import LoadingSkeleton from '@/components/ui/LoadingSkeleton.vue'
import NearScreen from '@/components/ui/NearScreen.vue'
import RemotePicture from '@/components/ui/RemotePicture.vue'
import { relaunch, startPages, usePage } from '@/platform/pages'
import type { Channel } from '@/platform/pages/channel'
import { useUnsavedWork } from '@/utils/page/useUnsavedWork'

/* The real app's frame around pages that have one fault each. */

const text = (content: unknown, style = '') => h('p', { style }, `${content}`)
/**
 * The tabindex makes the box reachable by keyboard, which axe demands of scrolling regions;
 * without it such a box could add a finding of its own.
 */
const box = (style: string, child: VNodeChild) => h('div', { style, tabindex: 0 }, [child])
const fail = () => {
  throw new TypeError('broken')
}

const narrow = 'width: 60px; overflow: hidden'

/** A page to type in. */
function noteField(isUnsaved?: (typed: string) => boolean) {
  const typed = ref('')
  // Without `isUnsaved` nothing is registered, and typed text is lost without a question.
  if (isUnsaved) useUnsavedWork(() => isUnsaved(typed.value))
  const oninput = ({ target }: Event) => (typed.value = (target as HTMLInputElement).value)
  return () => h('input', { style: 'height: 44px', 'aria-label': 'note', onInput: oninput })
}

/** A page with a sheet to type in, which is new at each opening. */
function noteSheet(unsaved: boolean) {
  const show = ref(false)
  // This render reads only `show`, so typing doesn't run it again. Closing takes the sheet out of
  // the tree, and the next opening calls `noteField` for a fresh field.
  return () => [
    h('button', { style: 'width: 44px; height: 44px', onClick: () => (show.value = true) }, 'edit'),
    show.value &&
      h(
        BottomSheet,
        { title: 'note', unsaved, show: true, 'onUpdate:show': (open) => (show.value = open) },
        noteField(),
      ),
  ]
}

/** Shows a skeleton first, like a page that loads. */
function afterLoading(render: () => VNodeChild) {
  const isLoaded = ref(false)
  // Long enough for the inspector, which looks about every 100 ms, to meet the skeleton and have
  // to wait for the content.
  setTimeout(() => (isLoaded.value = true), 400)
  return () => (isLoaded.value ? render() : h(LoadingSkeleton))
}

function onceMounted(action: () => unknown) {
  onMounted(action)
  return () => text('fine')
}

const setups: Record<string, () => () => VNodeChild> = {
  // Near misses that must give no finding: a word that contains "null", a hidden "undefined", a
  // wide strip that scrolls, a text with an ellipsis, a spinner named as a running job and an
  // exempt colour.
  sound: () =>
    afterLoading(() => [
      text('annulled'),
      text(undefined, 'display: none'),
      box('overflow-x: auto', text('a strip', 'width: 900px')),
      box(`${narrow}; text-overflow: ellipsis; white-space: nowrap`, 'too long, as one sees'),
      h(Loading, () => 'exporting'),
      text('fixed colour', 'color: #ffaa00'),
    ]),
  // `void` keeps the promise from Vue, which would handle the rejection of a promise that a hook
  // returns; this one has to stay uncaught.
  rejection: () => onceMounted(() => void Promise.resolve().then(fail)),
  hookError: () => onceMounted(fail),
  loggedError: () => onceMounted(() => console.error('no list')),
  leaving: () => onceMounted(() => relaunch('/pages/sound')),
  crash: () => afterLoading(fail),
  session: () => {
    // The quotes belong to the value, because the inspector parses it as JSON before it looks for
    // the token in the address.
    localStorage.setItem('app:token', '"secret"')
    return onceMounted(() => history.replaceState(history.state, '', '?token=secret'))
  },
  failure: () => () => h(FailureView),
  // The address holds no image data, so loading fails without a server.
  picture: () => () => h(RemotePicture, { src: 'data:,', alt: 'essay', style: 'height: 90px' }),
  blank: () => () => h('div', { style: 'height: 200px; background: white' }),
  spinner: () => () => h(Loading),
  skeleton: () => () => h(LoadingSkeleton),
  rawValues: () => () => [undefined, null, NaN, new Date(''), {}].map((it) => text(`共${it}篇`)),
  rawField: () => () =>
    h('input', { style: 'height: 44px', 'aria-label': 'name', value: 'undefined' }),
  smallField: () => () =>
    h('input', { style: 'height: 44px; font-size: 15px', 'aria-label': 'name' }),
  // Ten pixels more than the 320 of the journey's viewport.
  wide: () => () => text('wide', 'width: 330px'),
  wideInScroller: () => () => box('height: 100%; overflow: auto', text('wide', 'width: 330px')),
  cutText: () => () => [
    box(narrow, text('behind its edge', 'white-space: nowrap')),
    h('button', { style: 'width: 60px; height: 44px; white-space: nowrap' }, 'under a neighbour'),
  ],
  pale: () => () => text('pale', 'color: #aaaaaa'),
  // Far below the first screen, but within the 8000 pixels to which the inspector stretches the
  // viewport. `content-visibility` leaves the text unrendered until it comes near.
  paleFarDown: () => () => [
    box('height: 4000px', text('long')),
    box('content-visibility: auto', text('pale', 'color: #aaaaaa')),
  ],
  unnamed: () => () => [text('fine'), h('button', { style: 'width: 44px; height: 44px' })],
  smallButton: () => () => h('button', { style: 'height: 30px; overflow: hidden' }, 'small button'),

  forgetful: () => noteField(),
  // `Boolean` is false for the empty field and true once something is typed; `nagging` claims
  // unsaved work even when untouched.
  careful: () => noteField(Boolean),
  forgetfulSheet: () => noteSheet(false),
  carefulSheet: () => noteSheet(true),
  nagging: () => noteField(() => true),
  home: () => () => text('home'),

  // Shows what it was sent, so the journey's message 'null' turns up as a raw value and proves its
  // arrival. Unheard, the page would give no finding.
  message() {
    const heard = ref('nothing')
    const opener = usePage().opener as Channel
    opener.on('hello', (data: string) => (heard.value = data))
    return () => text(heard.value)
  },
  lazyRow: () => () => [
    box('height: 5000px', text('long')),
    h(NearScreen, { estimatedHeight: '40px' }, () => text(NaN)),
  ],
}

createApp(App).mount('#app')
void startPages({
  appName: 'Faulty pages',
  routes: Object.keys(setups).map((name) => ({ path: `pages/${name}`, title: name })),
  tabs: [{ path: 'pages/home', text: 'home', icon: 'data:,', selectedIcon: 'data:,' }],
  // The path 'pages/sound' splits into 'pages' and 'sound', and the second part is the key.
  load: async (path) => defineComponent(setups[path.split('/')[1]]),
})
