import {
  deepPick,
  getNonEmptyEntries,
  hasChildren,
  is,
  isCollection,
  isEqual,
  isInputEvent,
  loremIpsum,
  pascalCase,
  renameKeys,
  toObject,
  useDeepLinkProps,
} from '@/design/lapis';
import { events } from '@/platform/events';
import { View } from '@/platform/ui';

test('recognizes the types of values', () => {
  expect([is([]), is(null), is(new Map()), is(() => 0)]).toEqual(['array', 'null', 'map', 'function']);
  expect([is('', 'string'), is(1, 'string')]).toEqual([true, false]);
  expect([isCollection([]), isCollection([{}]), isCollection([{}, 1])]).toEqual([true, true, false]);
  expect([isInputEvent({ target: {} }), isInputEvent({ target: 'a' })]).toEqual([true, false]);
  expect([hasChildren(['a', 1]), hasChildren(['a', <View key="b" />]), hasChildren(undefined)]).toEqual([
    false,
    true,
    false,
  ]);
});

test('compares values by content, and functions by their source code', () => {
  expect(isEqual({ a: [1], run: () => 1 }, { a: [1], run: () => 1 })).toBe(true);
  expect(isEqual({ run: () => 1 }, { run: () => 2 })).toBe(false);
});

test('converts objects, and picks and renames their fields', () => {
  expect(toObject([{ id: 'a' }, { id: 'b' }], ({ id }: { id: string }) => id)).toEqual({
    a: { id: 'a' },
    b: { id: 'b' },
  });
  expect(toObject(new Map([['a', 1]]))).toEqual({ a: 1 });
  expect(toObject(new Set(['a']))).toEqual({ a: 'a' });
  expect(deepPick({ a: { b: 1 }, c: 2 }, 'a.b', 'c', 'a.none')).toEqual({ b: 1, c: 2 });
  const upper = (name: string) => name.replace(/^_/, '').toUpperCase();
  expect(renameKeys({ _a: { b: 1 }, keep: [{ c: 2 }] }, upper, { omitKeys: ['keep'] })).toEqual({
    _A: { B: 1 },
    keep: [{ C: 2 }],
  });
  expect(renameKeys({ a: { b: 1 } }, upper, { deep: false })).toEqual({ A: { b: 1 } });
  expect(getNonEmptyEntries({ a: '', b: 0, c: { d: '' }, e: true, f: 'text' })).toEqual({ b: 0, f: 'text' });
  expect(getNonEmptyEntries(null)).toBeUndefined();
});

test('converts names to PascalCase, and shortens filler text', () => {
  expect([pascalCase('feed item'), pascalCase('feed-item')]).toEqual(['FeedItem', 'FeedItem']);
  expect(loremIpsum(2)).toMatch(/aliqua\. Ut enim/);
  const short = loremIpsum(1, { maxLength: 20 });
  expect(short).toMatch(/\[…\]$/);
  expect(short.length).toBeLessThanOrEqual(20);
});

test('a press on a link sends an event with its target', () => {
  const listener = jest.fn();
  const sub = events.on('feed:deep-link', listener);
  const link = { text: 'Shop', deepLink: 'vell://app/shop', onPressEventName: 'feed:deep-link' };
  const { pressableProps, deepLinkProps } = useDeepLinkProps({ ...link, testID: 'link' });
  expect(pressableProps).toMatchObject({ accessibilityRole: 'link', testID: 'link' });
  expect(deepLinkProps).toEqual(link);
  pressableProps.onPress?.({} as never);
  expect(listener).toHaveBeenCalledWith(link);
  sub.remove();
});
