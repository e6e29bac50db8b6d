import get from 'lodash/get';
import { themes } from '../theme/vellsTheme';

/** Returns the value for `key` in a section of the theme, or else the fallback, or else `key` itself. */
export const getThemeProperty = <Value>(section: object, key: Value, fallback?: Value) =>
  get(section, key as string) ?? fallback ?? key;

/** Returns the keys of the theme, or of the object at a dotted path in it. */
export const getThemePropertyKeys = (path?: string, theme: object = themes.vells) =>
  Object.keys((path ? get(theme, path) : theme) ?? {});

/**
 * Returns the icon size for a name from the theme. A number is returned unchanged. `fallback` is used for unknown
 * names, and can also be a name.
 */
export function getIconSize(
  sizes: Record<string, number>,
  size?: string | number,
  fallback: string | number = 'lg',
): number | undefined {
  if (typeof size === 'number') return size;
  return (size && sizes[size]) || (typeof fallback === 'string' ? sizes[fallback] : fallback);
}
