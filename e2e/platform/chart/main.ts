/*
 * Mounts the real line chart with a reactive object as its whole set of properties, so assigning a
 * key, even a new one such as `chartType`, renders it again. The tall block beneath makes `main`
 * scrollable.
 */
import '@/styles/tokens.css'
import '@/styles/base.css'
import { createApp, h, reactive } from 'vue'
import type { ChartData, GivenConfig } from '@/pages/private-score/components/chart/chartConfig'
import LineChart from '@/pages/private-score/components/chart/LineChart.vue'

/** One chart above a long page. The journey changes its properties through `window.chart`. */
const chart: GivenConfig & { chartData: ChartData; chartType?: string } = reactive({
  chartData: {
    labels: ['第一单元', '期中考试', '第三单元', '期末考试'],
    datasets: [
      { label: '王小明', data: [80, 85.5, null, 92], color: '#2BD9A7' },
      { label: '班级平均', data: [76, 79.3, 81, 80.6], color: '#1EA7FF' },
    ],
  },
})
export type Chart = typeof chart
declare global {
  interface Window {
    chart: Chart
  }
}
// The reactive object itself, not a copy: changes to a copy would never reach the chart.
window.chart = chart

createApp(() =>
  h('main', { style: 'height: 100vh; overflow: auto' }, [
    h(LineChart, chart),
    h('div', { style: 'height: 2000px' }),
  ]),
).mount('#app')
