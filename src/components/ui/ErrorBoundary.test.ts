/*
 * Makes a small form throw at one chosen point and checks what the error boundary around it does.
 * `faultyPart` is shared: a test sets it, and each `reach` call compares its own name with it, so
 * only the chosen part fails. Errors in setup or rendering replace the form with a failure view,
 * while errors in handlers, watchers and async hooks are reported and leave the form alone.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { computed, defineComponent, h, onMounted, ref, watch } from 'vue'
import { dialogs } from '@/platform/dialogs'
import LayerHost from '@/platform/LayerHost.vue'
import { openLayer } from '@/platform/layers'
import ErrorBoundary from './ErrorBoundary.vue'

const fault = new Error('broken')
let faultyPart: string | undefined
function reach(part: string) {
  if (part === faultyPart) throw fault
}

const Form = defineComponent(() => {
  reach('setup')
  const taps = ref(0)
  // With `taps` at 0 the `&&` stops before `reach`, so the first render succeeds. The tap makes it
  // 1, and the next render throws from the computed value.
  const label = computed(() => (taps.value && reach('computed'), '评语'))
  onMounted(async () => reach('request on mounting'))
  watch(taps, () => reach('watcher'))
  const onClick = () => ((taps.value += 1), reach('tap handler'))
  return () => (reach('render'), h('input', { onClick, placeholder: label.value }))
})

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

async function showAndTap(part: string) {
  faultyPart = part
  const view = mount(() =>
    h(
      'div',
      h(ErrorBoundary, () => h(Form)),
    ),
  )
  await flushPromises()
  const field = view.find('input')
  // A fault in setup or render leaves no input to tap; the faults in the computed value, the
  // watcher and the handler need the tap to occur.
  if (field.exists()) await field.trigger('click')
  await flushPromises()
  expect(console.error).toHaveBeenCalledWith(fault)
  return { view, field }
}

it.each(['setup', 'render', 'computed'])(
  'reports an error in %s, shows the failure view, and mounts anew on retry',
  async (part) => {
    const { view } = await showAndTap(part)
    expect(view.find('input').exists()).toBe(false)
    // Has to come before the retry, or a form that fails in setup or render would throw again.
    faultyPart = undefined
    await view.get('button').trigger('click')
    expect(view.find('input').exists()).toBe(true)
  },
)

it.each(['tap handler', 'watcher', 'request on mounting'])(
  'reports an error in a %s, and keeps the form',
  async (part) => {
    const { view, field } = await showAndTap(part)
    // The same DOM element means that the form was not mounted anew, so typed text would survive.
    expect(view.get('input').element).toBe(field.element)
  },
)

it('catches an error in the markup of its own slot', async () => {
  faultyPart = 'slot'
  const view = mount(() =>
    h(
      'div',
      h(ErrorBoundary, () => (reach('slot'), '评语')),
    ),
  )
  await flushPromises()
  expect(view.text()).toContain('内容显示出错了')
})

it('closes a full-screen layer that crashes', async () => {
  faultyPart = 'render'
  mount(LayerHost)
  expect(await openLayer('拍照', async () => ({ default: Form }))).toBeUndefined()
  expect(dialogs.toast?.text).toBe('显示出错了，请重试')
})
