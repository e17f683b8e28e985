// Fetched only once there is a chart to draw.
import { BarChart, LineChart, PieChart } from 'echarts/charts';
import { GridComponent, TooltipComponent } from 'echarts/components';
import { init, use, type EChartsType } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';
import type { ChartDrawing } from './chartDrawings';

use([BarChart, LineChart, PieChart, GridComponent, TooltipComponent, CanvasRenderer]);

export function drawInto(place: HTMLElement, { option }: ChartDrawing): EChartsType {
  const chart = init(place);
  chart.setOption(option);
  return chart;
}

/** The chart as reports print it, whatever the width of the screen. */
export function toPng({ option, printed, width, height }: ChartDrawing): string {
  const chart = init(document.createElement('div'), null, { width, height });
  chart.setOption(option);
  chart.setOption(printed);
  const image = chart.getDataURL({ type: 'png', pixelRatio: 2 });
  chart.dispose();
  return image;
}
