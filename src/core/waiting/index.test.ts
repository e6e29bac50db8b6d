import { setCurrentMember } from '../person';
import { createQueue, createRaceGuard, singleFlight } from '.';

test('a task starts after all earlier ones have ended, even if one of them failed', async () => {
  const queue = createQueue();
  const order: string[] = [];
  const step = (name: string, ms: number) => async () => {
    order.push(name);
    await new Promise((resolve) => setTimeout(resolve, ms));
    order.push(`${name} is over`);
    if (name === 'first') throw name;
    return name;
  };
  const ends = await Promise.allSettled([queue(step('first', 20)), queue(step('second', 0))]);
  expect(order).toEqual(['first', 'first is over', 'second', 'second is over']);
  expect(ends).toMatchObject([{ reason: 'first' }, { value: 'second' }]);
});

test('accepts a reply unless a later request for the same subject was already answered', () => {
  const ask = createRaceGuard();
  const [first, second, other] = [ask('shirts'), ask('shirts'), ask('jeans')];
  expect([first.isLatest(), second.isLatest(), other.isLatest()]).toEqual([false, true, true]);
  expect(first.acceptAnswer()).toBe(true);
  expect(second.acceptAnswer()).toBe(true);
  expect(first.acceptAnswer()).toBe(false);
  expect(other.acceptAnswer()).toBe(true);
});

test('a second call during the first one gets the same result, unless another member has signed in', async () => {
  const ends: ((outcome: string) => void)[] = [];
  const order = singleFlight(() => new Promise<string>((resolve) => ends.push(resolve)));
  setCurrentMember('sam@example.com');
  const sams = [order(), order()];
  setCurrentMember('nina@example.com');
  const ninas = order();
  ends[0]?.("Sam's order");
  await expect(Promise.all(sams)).resolves.toEqual(["Sam's order", "Sam's order"]);
  const again = order();
  ends[1]?.("Nina's order");
  await expect(Promise.all([ninas, again])).resolves.toEqual(["Nina's order", "Nina's order"]);
  expect(ends).toHaveLength(2);
});
