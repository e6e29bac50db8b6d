import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { exitsWithoutError, startTool } from '../scripts/tools.ts';
import type { System } from './types.ts';

/**
 * Builds the app's bundles for phones. Translates newer syntax, because simulated phones have an older JavaScript
 * engine than real ones.
 */
export const buildForPhones = (folder: string, systems: readonly System[]): Promise<boolean> =>
  exitsWithoutError(
    startTool(
      'expo',
      ['export', '--no-minify', '--output-dir', folder, ...systems.flatMap((system) => ['--platform', system])],
      { env: { EXPO_PUBLIC_STAGE: '1', OLDER_ENGINE: '1' } },
    ),
  );

export function findBundle(folder: string, system: System): string {
  const place = join(folder, '_expo/static/js', system);
  const [bundle] = readdirSync(place).filter((name) => name.endsWith('.js'));
  if (!bundle) throw new Error(`There is no bundle in ${place}`);
  return join(place, bundle);
}
