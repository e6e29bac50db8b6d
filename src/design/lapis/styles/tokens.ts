import get from 'lodash/get';
import { themes } from '../theme/vellsTheme';

/** What the section holds under the token, else the fallback, else the token itself. */
export const getThemeProperty = <Value>(section: object, key: Value, fallback?: Value) =>
  get(section, key as string) ?? fallback ?? key;

/** The member names of the theme, or of the record at a dotted path in it. */
export const getThemePropertyKeys = (path?: string, theme: object = themes.vells) =>
  Object.keys((path ? get(theme, path) : theme) ?? {});

/** A token names a size, a number is one. Anything else gives the fallback, which may be a token as well. */
export function getIconSize(
  sizes: Record<string, number>,
  size?: string | number,
  fallback: string | number = 'lg',
): number | undefined {
  if (typeof size === 'number') return size;
  return (size && sizes[size]) || (typeof fallback === 'string' ? sizes[fallback] : fallback);
}
