import '@/styles/tokens.css'
import '@/styles/base.css'
import { createApp, defineComponent, h, ref, shallowRef } from 'vue'
import ImgDrag from '@/components/drag/ImgDrag.vue'
import DragStrip from '@/components/drag/DragStrip.vue'
import type { GridProps } from '@/components/drag/gridProps'

/*
 * A long page with a grid of pictures and a strip. The journey drags with real touches, and changes
 * the list through `window.lists` meanwhile.
 */
const letters = (names: string) => [...names].map((id) => ({ id, status: 'uploading' }))
const grid = ref(letters('ABCDEFGH'))
const strip = ref(letters('abcdefghijkl'))
const taps = ref<string[]>([])
/** Of the grid. */
const options = shallowRef<Partial<GridProps<Entry>>>({})
const sizes = ref<unknown[]>([])

type Entry = (typeof grid.value)[number]
const tile = ({ data, dragging }: { data: Entry; dragging: boolean }) =>
  h(
    'button',
    {
      // A new element for each status, as where a spinner gives way to the picture.
      key: data.status,
      style: `width: 90%; height: 90px; background: ${dragging ? 'gold' : 'lightblue'}`,
      'aria-pressed': dragging,
      onClick: () => taps.value.push(data.id),
    },
    data.id,
  )

const App = defineComponent(
  () => () =>
    h('main', { style: 'height: 100vh; overflow: auto' }, [
      h(
        ImgDrag<Entry>,
        {
          list: grid.value,
          column: 3,
          supportLongpress: true,
          ...options.value,
          onGetAreaStyle: (size) => (sizes.value[0] = size),
          onGetViewStyle: (size) => (sizes.value[1] = size),
          onGetItemHeight: (height) => (sizes.value[2] = height),
          'onUpdate:list': (list) => (grid.value = list),
        },
        { content: tile, btn: () => h('button', '+') },
      ),
      h(
        DragStrip<Entry>,
        { list: strip.value, onChange: (list) => (strip.value = list) },
        {
          item: tile,
        },
      ),
      h('div', { style: 'height: 2000px' }),
    ]),
)

const lists = { grid, strip, taps, options, sizes }
export type Lists = typeof lists
Object.assign(window, { lists })
createApp(App).mount('#app')
