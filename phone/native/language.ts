// Simulated phones have an older JavaScript engine than real ones. This file adds the functions that the older engine
// lacks. `buildForPhones` translates newer syntax.

function addMissing(holder: object, members: Record<string, unknown>) {
  for (const [name, value] of Object.entries(members))
    if (!(name in holder)) Object.defineProperty(holder, name, { value, configurable: true, writable: true });
}

function at(this: ArrayLike<unknown>, index: number) {
  const place = Math.trunc(index) || 0;
  return this[place < 0 ? this.length + place : place];
}

function groupIntoMap<Key, Item>(items: Iterable<Item>, keyOf: (item: Item, at: number) => Key) {
  const groups = new Map<Key, Item[]>();
  let place = 0;
  for (const item of items) {
    const key = keyOf(item, place);
    place += 1;
    groups.set(key, [...(groups.get(key) ?? []), item]);
  }
  return groups;
}

addMissing(Array.prototype, {
  at,
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) {
    return [...this].sort(compare);
  },
  toReversed(this: unknown[]) {
    return [...this].reverse();
  },
  toSpliced(this: unknown[], ...change: [number, number]) {
    const copy = [...this];
    copy.splice(...change);
    return copy;
  },
  with(this: unknown[], index: number, value: unknown) {
    const copy = [...this];
    copy[index] = value;
    return copy;
  },
  findLast(this: unknown[], test: (item: unknown) => boolean) {
    return [...this].reverse().find(test);
  },
  findLastIndex(this: unknown[], test: (item: unknown) => boolean) {
    const reversedIndex = [...this].reverse().findIndex(test);
    return reversedIndex < 0 ? -1 : this.length - 1 - reversedIndex;
  },
});
addMissing(String.prototype, { at });
addMissing(Object.getPrototypeOf(Uint8Array.prototype), { at });
addMissing(Object, {
  hasOwn: (holder: object, name: string) => Object.hasOwn(holder, name),
  groupBy: (items: Iterable<unknown>, keyOf: (item: unknown, at: number) => string) =>
    Object.fromEntries(groupIntoMap(items, keyOf)),
});
addMissing(Map, { groupBy: groupIntoMap });
addMissing(Promise, {
  allSettled: (values: Iterable<unknown>) =>
    Promise.all(
      [...values].map((item) =>
        Promise.resolve(item).then(
          (value) => ({ status: 'fulfilled', value }),
          (reason) => ({ status: 'rejected', reason }),
        ),
      ),
    ),
  withResolvers() {
    let resolve: unknown;
    let reject: unknown;
    const promise = new Promise((yes, no) => {
      resolve = yes;
      reject = no;
    });
    return { promise, resolve, reject };
  },
});

const base64Letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

export function toBase64(bytes: string): string {
  let text = '';
  for (let place = 0; place < bytes.length; place += 3) {
    const [a = 0, b = 0, c = 0] = [0, 1, 2].map((next) => bytes.charCodeAt(place + next) || 0);
    const letterIndexes = [a >> 2, ((a & 3) << 4) | (b >> 4), ((b & 15) << 2) | (c >> 6), c & 63];
    const letterCount = Math.min(3, bytes.length - place) + 1;
    text += letterIndexes
      .map((letterIndex, index) => (index < letterCount ? base64Letters[letterIndex] : '='))
      .join('');
  }
  return text;
}

function fromBase64(text: string): string {
  let bytes = '';
  let bits = 0;
  let count = 0;
  for (const sign of text.replace(/[\s=]/g, '')) {
    bits = ((bits << 6) | base64Letters.indexOf(sign)) & 0xffffff;
    count += 6;
    if (count < 8) continue;
    count -= 8;
    bytes += String.fromCharCode((bits >> count) & 255);
  }
  return bytes;
}

const encodeUtf8 = (text = '') => unescape(encodeURIComponent(text));

function TextEncoder() {}
TextEncoder.prototype.encode = (text?: string) =>
  Uint8Array.from([...encodeUtf8(text)].map((byte) => byte.charCodeAt(0)));

// Formats amounts and dates more simply than a phone does, because no check depends on their format.
const plainIntl = {
  NumberFormat: function NumberFormat(_locale: unknown, options: Intl.NumberFormatOptions = {}) {
    const digits = options.minimumFractionDigits ?? (options.currency ? 2 : 0);
    // Android throws the same error if the maximum number of digits is smaller than the minimum.
    if ((options.maximumFractionDigits ?? digits) < digits) throw new RangeError('Invalid number value !');
    return {
      format: (value: number) => `${options.currency ?? ''}${Number(value).toFixed(digits)}`,
      formatToParts: () => [],
    };
  },
  DateTimeFormat: () => ({
    resolvedOptions: () => ({ timeZone: 'UTC', locale: 'en-US' }),
    format: (date: unknown) => String(date),
    formatToParts: () => [],
  }),
};

addMissing(globalThis, { atob: fromBase64, btoa: toBase64, TextEncoder, Intl: plainIntl, console: {} });

/**
 * The older engine does not support named groups in regular expressions. This turns them into numbered groups, and adds
 * the names to the result.
 */
function supportNamedGroups() {
  const Plain = RegExp;
  const make = (source: string | RegExp, flags?: string) => {
    const names: (string | undefined)[] = [];
    const unnamed =
      source instanceof Plain
        ? source
        : String(source).replace(
            /\\.|\[(?:\\.|[^\]])*\]|\((?!\?)|\(\?<([A-Za-z_]\w*)>/g,
            (sign: string, name?: string) => {
              if (sign[0] !== '(') return sign;
              names.push(name);
              return '(';
            },
          );
    const pattern = new Plain(unnamed, flags);
    if (names.some(Boolean))
      pattern.exec = (text) => {
        const match = Plain.prototype.exec.call(pattern, text);
        if (match)
          match.groups = Object.fromEntries(
            names.flatMap((name, index) => (name ? [[name, match[index + 1]]] : [])),
          ) as Record<string, string>;
        return match;
      };
    return pattern;
  };
  globalThis.RegExp = new Proxy(Plain, {
    construct: (_plain, [source, flags]) => make(source, flags),
    apply: (_plain, _this, [source, flags]) => make(source, flags),
  });
}

supportNamedGroups();
