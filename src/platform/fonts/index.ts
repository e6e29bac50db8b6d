import { FontDisplay, loadAsync } from 'expo-font';
import { families, first } from './families';

const load = (names: string[]) =>
  Promise.allSettled(
    names.map((fontFamily) => {
      const faces = families[fontFamily] ?? [];
      return loadAsync([
        { fontFamily, fontDefinitions: faces.map((face) => ({ ...face, display: FontDisplay.BLOCK })) },
      ]);
    }),
  );

/** To be awaited before the first screen, which else would change its letters. Never rejects: text shows anyway. */
export async function loadFonts(): Promise<void> {
  const loaded = await load(first);
  // They need not make the first screens wait.
  setTimeout(() => load(Object.keys(families).filter((name) => !first.includes(name))), 1000);
  for (const each of loaded) if (each.status === 'rejected') console.warn(each.reason);
}
