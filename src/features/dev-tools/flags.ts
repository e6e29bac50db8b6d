import type { Feature } from '@/records/baseStore';

export type FlagRow = Feature & { isOverride?: boolean };

/** Returns the overridden flags first. The others are filtered and sorted by name. */
export function getSortedFeatureFlags(flags: Feature[], overrides: Feature[], searchTerm: string): FlagRow[] {
  const overridden = new Set(overrides.map(({ feature }) => feature));
  const nameOf = ({ feature = '' }: Partial<Feature>) => feature.toLowerCase();
  const others = flags
    .filter((flag) => !overridden.has(flag.feature) && flag.feature && nameOf(flag).includes(searchTerm.toLowerCase()))
    .sort((a, b) => (nameOf(a) < nameOf(b) ? -1 : 1));
  return [...overrides.map((override) => ({ ...override, isOverride: true })), ...others];
}
