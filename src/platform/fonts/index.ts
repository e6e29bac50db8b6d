import { FontDisplay, loadAsync } from 'expo-font';
import { fontFamilies, startupFonts } from './families';

const loadFamilies = (names: string[]) =>
  Promise.allSettled(
    names.map((fontFamily) => {
      const faces = fontFamilies[fontFamily] ?? [];
      return loadAsync([
        { fontFamily, fontDefinitions: faces.map((face) => ({ ...face, display: FontDisplay.BLOCK })) },
      ]);
    }),
  );

/**
 * Wait for this before you show the first screen. Otherwise the font would change while the shopper reads. Never
 * rejects, because text is also readable without these fonts.
 */
export async function loadFonts(): Promise<void> {
  const loaded = await loadFamilies(startupFonts);
  // The other fonts load later, so that they do not delay the first screens.
  setTimeout(() => loadFamilies(Object.keys(fontFamilies).filter((name) => !startupFonts.includes(name))), 1000);
  for (const each of loaded) if (each.status === 'rejected') console.warn(each.reason);
}
