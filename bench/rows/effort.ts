import once from 'lodash/once.js';
import { type Edition, measureOrder, type Step } from '../journey.ts';
import type { Context, Row } from '../row.ts';

const stepTitles: Record<Step, string> = {
  start: 'the start',
  bag: 'opening the bag',
  checkout: 'opening the checkout',
  order: 'placing the order',
};

/** The rows of an edition share one measured order, which runs only once. */
function createRows(edition: Edition, name: string): Row[] {
  const measured = once(({ browser, origin }: Context) => measureOrder(browser, origin, edition));
  return Object.entries(stepTitles).map(([step, stepTitle]) => ({
    title: `${name}, ${stepTitle}: drawn / drawn for the first time`,
    unit: 'components',
    async measure(context) {
      const { renderedComponents, newComponents, sequentialRequests, bagReads } = (await measured(context))[
        step as Step
      ];
      return { ours: renderedComponents, reference: newComponents, sequentialRequests, bagReads };
    },
  }));
}

export default [...createRows('vka', 'Americas'), ...createRows('vke', 'Europe'), ...createRows('merak', 'India')];
