import { sendSignal, settings } from './signals.ts';

export type Module = Record<string, unknown>;

/**
 * Returns a native module in which every function can be called. Functions that `base` lacks do nothing and are logged,
 * so that developers can add them.
 */
export const createModule = (name: string, base: Module): Module =>
  new Proxy(base, {
    get(module, key) {
      if (key in module || typeof key !== 'string' || /^(then|toJSON|constructor|[_$].*)$/.test(key))
        return module[key as string];
      module[key] = () => {
        sendSignal({ kind: 'unknown', text: `${name}.${key}` });
        return key.endsWith('Async') ? Promise.resolve() : key === 'getConstants' ? {} : undefined;
      };
      return module[key];
    },
  });

/**
 * Returns a function that finds a native module by name. In `table`, `null` means that this phone does not have the
 * module.
 */
export function createModuleFinder(table: Record<string, Module | null>, isOptional: (name: string) => boolean) {
  const opened = new Map<string, Module | null>();
  return (name: string): Module | null => {
    let module = opened.get(name);
    if (module !== undefined) return module;
    const base = table[name];
    if (base === undefined && !isOptional(name)) sendSignal({ kind: 'unknown', text: name });
    module = base === null || (base === undefined && isOptional(name)) ? null : createModule(name, base ?? {});
    opened.set(name, module);
    return module;
  };
}

const window = { width: 360, height: 780, scale: 3, fontScale: 1 };
export const insets = { top: 24, right: 0, bottom: 16, left: 0 };
export const frame = { x: 0, y: 0, width: window.width, height: window.height };
const pixels = { width: 1080, height: 2340, scale: 3, fontScale: 1, densityDpi: 480 };

export const dimensions =
  settings.os === 'android'
    ? { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels }
    : { window, screen: window };
