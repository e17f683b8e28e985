import type { EChartsCoreOption } from 'echarts/core';
import { percentage } from '@/common/Filters/percentage';
import type { PastScore, PerformanceShares, RatingCount } from '@/domain/Inspections/review/inspectionReview';
import { formatReviewDate, type ReviewDateOrder } from '@/domain/Inspections/review/reviewDates';

/** What a chart shows, for whoever draws it. */
export interface ChartDrawing {
  option: EChartsCoreOption;
  /** In pixels, as reports print it. On the screen it takes the width that is there. */
  width: number;
  height: number;
  /** What is different in print. */
  printed: EChartsCoreOption;
  /** For screen readers. */
  description: string;
}

const text = { color: '#000000', fontFamily: 'Arial', fontSize: 12 };
/** The page of the report puts a title over its top, and a frame inside its left and right edge. */
const wide = {
  width: 932,
  height: 181,
  printed: { grid: { left: 42, right: 101, top: 36, bottom: 8, containLabel: true } },
};

/** Upright axis from 0 to 100 %, with lines across. */
const percentAxis = {
  type: 'value',
  min: 0,
  max: 100,
  axisLabel: { ...text, formatter: '{value}%' },
  splitLine: { lineStyle: { color: '#999999' } },
};
const categoryAxis = (data: string[]) => ({
  type: 'category',
  data,
  axisLabel: { ...text, interval: 0, hideOverlap: true },
  axisLine: { lineStyle: { color: '#000000' } },
  axisTick: { show: false },
});
/** Finished at once, so that a picture of it shows everything. */
const still = { animation: false, backgroundColor: 'transparent' };
const onPercentAxis = {
  ...still,
  grid: { left: 8, right: 16, top: 16, bottom: 8, containLabel: true },
  tooltip: { confine: true, valueFormatter: (value: unknown) => percentage(value as number) },
  yAxis: percentAxis,
};

const listed = (entries: [name: string, value: string][]) =>
  entries.map(([name, value]) => `${name}: ${value}`).join(', ');

/** Three columns, one for each band of the rated items. */
export function drawPerformanceByArea(shares: PerformanceShares): ChartDrawing {
  const bands: [name: string, percent: string | number, color: string][] = [
    ['Meets or Exceeds', shares.meetExceedPercent, '#00B050'],
    ['Marginal', shares.marginalPercent, '#FDD215'],
    ['Attention Required', shares.needsAttentionPercent, '#FF0000'],
  ];
  return {
    ...wide,
    description: listed(bands.map(([name, percent]) => [name, percentage(percent)])),
    option: {
      ...onPercentAxis,
      xAxis: categoryAxis(bands.map(([name]) => name)),
      series: {
        type: 'bar',
        name: 'Performance',
        barWidth: '60%',
        data: bands.map(([, percent, color]) => ({ value: Number(percent), itemStyle: { color } })),
      },
    },
  };
}

/** A ring with a slice for each rating level, which names it. */
export function drawItemDonutChart(ratings: readonly RatingCount[], colors: readonly string[]): ChartDrawing {
  return {
    width: 350,
    height: 350,
    // Higher up, for the score history begins below it.
    printed: { series: { center: [177, 119], radius: [42, 88] } },
    description: listed(ratings.map(({ name, ratingCount }) => [name, String(ratingCount)])),
    option: {
      ...still,
      series: {
        type: 'pie',
        silent: true,
        // The first slice begins at the bottom.
        startAngle: 270,
        // The hole is 0.48 of it. Beside it there is room for the names.
        radius: [38, 80],
        label: { ...text, fontWeight: 'bold', formatter: '{b}', overflow: 'break', bleedMargin: 0 },
        labelLine: { length: 6, length2: 4 },
        itemStyle: { borderColor: '#ffffff', borderWidth: 1 },
        data: ratings.map(({ name, ratingCount }, at) => {
          const value = Number(ratingCount);
          const isSeen = value > 0;
          return {
            name,
            value,
            itemStyle: { color: colors[at] },
            label: { show: isSeen },
            labelLine: { show: isSeen },
          };
        }),
      },
    },
  };
}

/** The scores of a place in the order given. Two of the same day stay two points; without a score there is none. */
export function drawScoreHistory(
  history: readonly PastScore[],
  historyDatePref: ReviewDateOrder['historyDatePref'],
): ChartDrawing {
  const labels = history.map(({ completedDate }) => formatReviewDate(completedDate, historyDatePref));
  return {
    ...wide,
    description: listed(history.map(({ score }, at) => [labels[at], percentage(score) || 'no score'])),
    option: {
      ...onPercentAxis,
      xAxis: categoryAxis(labels),
      series: {
        type: 'line',
        name: 'Inspection Rating',
        symbol: 'circle',
        symbolSize: 8,
        color: '#000000',
        data: history.map(({ score }) => (percentage(score) ? Number(score) : null)),
      },
    },
  };
}
