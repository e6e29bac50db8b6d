import { families, first } from './families';

/** Somebody whose fonts do not come reads other letters rather than none. */
const patience = 12_000;

/** To be awaited before the first screen, which else would change its letters. Never rejects: text shows anyway. */
export async function loadFonts(): Promise<void> {
  const loading: Promise<unknown>[] = [];
  for (const [family, faces] of Object.entries(families)) {
    for (const { path, weight, style } of faces) {
      const face = new FontFace(family, `url(${path})`, { weight: String(weight), style, display: 'block' });
      // The browser fetches a face by itself when something is written in it.
      document.fonts.add(face);
      if (first.includes(family) && style === 'normal') loading.push(face.load().catch(console.warn));
    }
  }
  await Promise.race([Promise.all(loading), new Promise((resolve) => setTimeout(resolve, patience))]);
}
