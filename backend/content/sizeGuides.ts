import type { SizeChart, SizeGuide } from '../../src/records/content.ts';
import { translate } from '../languages/languages.ts';
import type { ContentContext } from './media.ts';

/** Body measurements in inches. `rows` has the values of each size, one for each column. */
type Measures = { columns: string[]; rows: Record<string, number[]> };

const createMeasures = (sizes: string[], columns: string[], first: number[], step: number[]): Measures => ({
  columns,
  rows: Object.fromEntries(
    sizes.map((size, i) => [size, first.map((value, column) => value + i * (step[column] ?? 0))]),
  ),
});

const letterSizes = ['XS', 'S', 'M', 'L', 'XL', 'XXL'];

const guideSeeds: { id: string; title: string; measures: Measures; abroad: Record<string, string[]> }[] = [
  {
    id: 'men-sizecharts-bottoms',
    title: 'Men’s bottoms',
    measures: createMeasures(
      ['28', '29', '30', '31', '32', '33', '34', '36', '38', '40'],
      ['Natural waist', 'Hip'],
      [28, 34.5],
      [1.2, 1.1],
    ),
    abroad: {
      US: ['28', '30', '32', '34', '36'],
      EU: ['44', '46', '48', '50', '52'],
      UK: ['28', '30', '32', '34', '36'],
    },
  },
  {
    id: 'men-sizecharts-tops',
    title: 'Men’s tops',
    measures: createMeasures(letterSizes, ['Chest', 'Natural waist', 'Sleeve'], [34, 28, 32], [3, 3, 0.75]),
    abroad: { US: letterSizes, EU: ['44', '46', '48', '52', '56', '60'], UK: ['34', '36', '38', '42', '46', '50'] },
  },
  {
    id: 'women-sizecharts-bottoms',
    title: 'Women’s bottoms',
    measures: createMeasures(
      ['24', '25', '26', '27', '28', '29', '30', '31', '32', '33'],
      ['Natural waist', 'Hip'],
      [25, 35],
      [1, 1],
    ),
    abroad: { US: ['0', '2', '4', '6', '8'], EU: ['32', '34', '36', '38', '40'], UK: ['4', '6', '8', '10', '12'] },
  },
  {
    id: 'women-sizecharts-tops',
    title: 'Women’s tops',
    measures: createMeasures(letterSizes, ['Bust', 'Natural waist', 'Hip'], [32, 25, 35], [2.5, 2.5, 2.5]),
    abroad: {
      US: ['0-2', '4-6', '8-10', '12', '14', '16'],
      EU: ['32', '36', '40', '42', '44', '46'],
      UK: ['6', '8', '12', '14', '16', '18'],
    },
  },
  {
    id: 'women-sizecharts-dresses',
    title: 'Women’s dresses',
    measures: createMeasures(letterSizes.slice(0, 5), ['Bust', 'Natural waist', 'Hip'], [32, 25, 35], [2.5, 2.5, 2.5]),
    abroad: {
      US: ['0-2', '4-6', '8-10', '12', '14'],
      EU: ['32', '36', '40', '42', '44'],
      UK: ['6', '8', '12', '14', '16'],
    },
  },
  {
    id: 'kids-sizecharts',
    title: 'Kids',
    measures: createMeasures(
      ['4', '5', '6', '7', '8', '10', '12', '14'],
      ['Height', 'Chest', 'Natural waist'],
      [40, 23, 21.5],
      [3, 1, 0.6],
    ),
    abroad: {
      US: ['4', '6', '8', '10', '12'],
      EU: ['104', '116', '128', '140', '152'],
      UK: ['3-4', '5-6', '7-8', '9-10', '11-12'],
    },
  },
];

const tableCells = (tag: string, values: (string | number)[]): string =>
  values.map((value) => `<${tag}>${value}</${tag}>`).join('');
const htmlTable = (head: string[], rows: (string | number)[][]): string =>
  `<table><thead><tr>${tableCells('th', head)}</tr></thead><tbody>${rows.map((row) => `<tr>${tableCells('td', row)}</tr>`).join('')}</tbody></table>`;

const unitsPerInch = { in: 1, cm: 2.54 };

function sizeChart(
  title: string,
  { columns, rows }: Measures,
  unit: keyof typeof unitsPerInch,
  language: string,
): SizeChart {
  const measure = (inches: number) => (Math.round(inches * unitsPerInch[unit] * 2) / 2).toLocaleString(language);
  return {
    chart_title: `${translate(title, language)} (${translate(unit, language)})`,
    chart_container: htmlTable(
      ['Size', ...columns].map((column) => translate(column, language)),
      Object.entries(rows).map(([size, values]) => [size, ...values.map(measure)]),
    ),
  };
}

const instructions = {
  'Natural waist': 'Measure around your natural waist.',
  Hip: 'Measure around the fullest part.',
  Chest: 'Measure under your arms, around the fullest part.',
};

// Europe's edition requests this guide by a misspelt id, without the "s" of "charts".
const misspeltId = { from: 'men-sizecharts-bottoms', to: 'men-sizechart-bottoms' };

export function sizeGuides({ language, picture }: ContentContext): SizeGuide[] {
  const entries = guideSeeds.map(
    ({ id, title, measures, abroad }): SizeGuide => ({
      uid: id,
      title,
      size_guide_id: id,
      imperial_measurements: { charts_imperial: [sizeChart(title, measures, 'in', language)] },
      metric_measurements: { charts_metric: [sizeChart(title, measures, 'cm', language)] },
      international_conversions: {
        chart_title: translate('International sizes', language),
        chart_container: htmlTable(
          Object.keys(abroad),
          (abroad.US ?? []).map((_, i) => Object.values(abroad).map((sizes) => sizes[i] ?? '')),
        ),
      },
      measurement_instructions: {
        text_container: Object.entries(instructions)
          .map(([name, text]) => `<p><b>${translate(name, language)}</b>: ${translate(text, language)}</p>`)
          .join(''),
        image: { url: `${picture('measuring').imageBaseUrl}&wid=538` },
      },
    }),
  );
  const twin = entries.find(({ uid }) => uid === misspeltId.from);
  return twin ? [...entries, { ...twin, uid: misspeltId.to, size_guide_id: misspeltId.to }] : entries;
}
