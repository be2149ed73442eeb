import { onMounted, onScopeDispose, reactive, watch, type Ref } from 'vue'
import type { BoxStyle } from './gridProps'

interface Options {
  /** The element whose children are the cells. */
  area: Readonly<Ref<HTMLElement | null>>
  columns: () => number
  areaChanged: (size: BoxStyle) => void
  cellChanged: (size: BoxStyle) => void
  cellHeightChanged: (height: number) => void
}

/** Tells the sizes that the browser has given to the area and to its cells. */
export function useGridSizes({ area, columns, ...told }: Options) {
  const whole = reactive({ width: 0, height: 0 })
  const cell = reactive({ width: 0, height: 0 })

  function measure() {
    Object.assign(whole, sizeOf(area.value))
    Object.assign(cell, sizeOf(area.value?.firstElementChild))
  }
  const observer = new ResizeObserver(measure)
  onMounted(() => observer.observe(area.value!))
  onScopeDispose(() => observer.disconnect())
  // This may change the cells only.
  watch(columns, measure, { flush: 'post' })

  watch(whole, (size) => told.areaChanged(styleOf(size)))
  watch(cell, (size) => told.cellChanged(styleOf(size)))
  watch(() => cell.height, told.cellHeightChanged)
}

const sizeOf = (element?: Element | null) => ({
  width: element?.clientWidth ?? 0,
  height: element?.clientHeight ?? 0,
})

const styleOf = ({ width, height }: { width: number; height: number }): BoxStyle => ({
  width: `${width}px`,
  height: `${height}px`,
})
