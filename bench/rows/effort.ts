import once from 'lodash/once.js';
import { type Edition, measureOrder, type Step } from '../journey.ts';
import type { Context, Row } from '../row.ts';

const steps: Record<Step, string> = {
  start: 'the start',
  bag: 'opening the bag',
  checkout: 'opening the checkout',
  order: 'placing the order',
};

/** The rows of an edition share one measured order, which runs only once. */
function rowsOf(edition: Edition, name: string): Row[] {
  const measured = once(({ browser, origin }: Context) => measureOrder(browser, origin, edition));
  return Object.entries(steps).map(([step, what]) => ({
    what: `${name}, ${what}: drawn / drawn for the first time`,
    unit: 'components',
    async measure(context) {
      const { drawn, fresh, inARow, readings } = (await measured(context))[step as Step];
      return { ours: drawn, reference: fresh, inARow, readings };
    },
  }));
}

export default [...rowsOf('vka', 'Americas'), ...rowsOf('vke', 'Europe'), ...rowsOf('merak', 'India')];
