/*
 * Blends old and new values by a progress that the steps raise by 0.1 until it is 1. A change of
 * the data makes the previous copy the old values and starts again from 0.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { getTransitionData, useSteps } from './animation'
import type { ChartData } from './chartConfig'

/** What each dataset shows: new data moves there from its old values. */
export function useShownValues(chartData: () => ChartData) {
  // Copied, so that the old values survive when the data is changed in place.
  const copy = () => chartData().datasets.map(({ data }) => [...data])
  const oldData = shallowRef(copy())
  const progress = ref(1)
  const animateDataTransition = useSteps(() => {
    progress.value = Math.min(1, progress.value + 0.1)
    return progress.value < 1
  })

  watch(copy, (_, before) => {
    oldData.value = before
    progress.value = 0
    animateDataTransition()
  })

  const values = computed(() =>
    chartData().datasets.map(({ data }, index) =>
      getTransitionData(oldData.value[index] ?? [], data, progress.value),
    ),
  )
  return values
}
