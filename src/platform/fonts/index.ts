import { FontDisplay, loadAsync } from 'expo-font';
import { families, startupFonts } from './families';

const load = (names: string[]) =>
  Promise.allSettled(
    names.map((fontFamily) => {
      const faces = families[fontFamily] ?? [];
      return loadAsync([
        { fontFamily, fontDefinitions: faces.map((face) => ({ ...face, display: FontDisplay.BLOCK })) },
      ]);
    }),
  );

/**
 * Await this before the first screen, or its text changes its font while the shopper reads. Never rejects: without the
 * fonts, text still shows.
 */
export async function loadFonts(): Promise<void> {
  const loaded = await load(startupFonts);
  // The other fonts load later, so that they do not delay the first screens.
  setTimeout(() => load(Object.keys(families).filter((name) => !startupFonts.includes(name))), 1000);
  for (const each of loaded) if (each.status === 'rejected') console.warn(each.reason);
}
