import type { SizeChart, SizeGuide } from '@/records/content';

/**
 * The size guide of each product type, used if no `sizeGuideId` is given. The CMS has the singular "sizechart" in the
 * id for `men_bottom_vke`, so it must stay.
 */
export const sizeGuideIdsByProductType: Readonly<Record<string, string>> = {
  men_bottom_vka: 'men-sizecharts-bottoms',
  men_top_vka: 'men-sizecharts-tops',
  women_bottom_vka: 'women-sizecharts-bottoms',
  women_top_vka: 'women-sizecharts-tops',
  women_dress_vka: 'women-sizecharts-dresses',
  men_bottom_vke: 'men-sizechart-bottoms',
  men_top_vke: 'men-sizecharts-tops',
  women_bottom_vke: 'women-sizecharts-bottoms',
  women_top_vke: 'women-sizecharts-tops',
};

const getCharts = (guide: Partial<SizeGuide>) => ({
  imperial: guide.imperial_measurements?.charts_imperial,
  metric: guide.metric_measurements?.charts_metric,
});

export function getVisibleCharts(guide: Partial<SizeGuide> | undefined, isImperial: boolean): SizeChart[] {
  if (!guide) return [];
  const { imperial = [], metric = [] } = getCharts(guide);
  const charts = isImperial ? imperial : metric;
  const { international_conversions } = guide;
  return charts.length && international_conversions ? [...charts, international_conversions] : charts;
}

/**
 * Returns false if the guide has an empty list of charts for metric or for imperial units. The shopper then cannot
 * switch between the units.
 */
export const hasBothUnitSystems = (guide: Partial<SizeGuide> = {}) =>
  Object.values(getCharts(guide)).every((charts) => charts?.length !== 0);
