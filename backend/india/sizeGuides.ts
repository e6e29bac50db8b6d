import { createContentContext } from '../content/media.ts';
import { sizeGuides } from '../content/sizeGuides.ts';
import type { Routes } from '../http/router.ts';
import { createPage } from '../page.ts';

/** Other editions get size guides from the content service. In India, they are pages of the web shop. */
export const sizeGuidePages: Routes = Object.fromEntries(
  sizeGuides(createContentContext('', 'en-in', 'IN')).map(
    ({ size_guide_id, title, imperial_measurements, metric_measurements, measurement_instructions }) => {
      const charts = [...metric_measurements.charts_metric, ...imperial_measurements.charts_imperial].map(
        ({ chart_title, chart_container }) => `<h2>${chart_title}</h2>${chart_container}`,
      );
      const content = [...charts, measurement_instructions?.text_container].join('\n');
      return [`GET /${size_guide_id}.html`, () => createPage(title, content)];
    },
  ),
);
