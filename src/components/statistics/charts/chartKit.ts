import { BarChart, LineChart } from 'echarts/charts'
import { GridComponent, MarkAreaComponent, TooltipComponent } from 'echarts/components'
import { init as initChart, registerTheme, use } from 'echarts/core'
import { SVGRenderer } from 'echarts/renderers'

// Registers only the chart modules in use, to keep this lazily loaded chunk small.
use([BarChart, LineChart, GridComponent, MarkAreaComponent, TooltipComponent, SVGRenderer])

registerTheme('page', {
  animation: false,
  valueAxis: { splitLine: { lineStyle: { color: 'var(--line)' } } },
  tooltip: {
    backgroundColor: 'var(--card)',
    borderColor: 'var(--line)',
    textStyle: { color: 'var(--text)' },
  },
})

export const init = (surface: HTMLElement) => initChart(surface, 'page', { renderer: 'svg' })
