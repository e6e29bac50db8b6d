import { fontFamilies, startupFonts } from './families';

/** The app waits at most 12 seconds for the fonts, because text in another font is better than no text. */
const loadTimeout = 12_000;

/**
 * Wait for this before you show the first screen. Otherwise the font would change while the shopper reads. Never
 * rejects, because text is also readable without these fonts.
 */
export async function loadFonts(): Promise<void> {
  const loading: Promise<unknown>[] = [];
  for (const [family, faces] of Object.entries(fontFamilies)) {
    for (const { path, weight, style } of faces) {
      const face = new FontFace(family, `url(${path})`, { weight: String(weight), style, display: 'block' });
      // The browser downloads a registered font when a text first uses it. Only the fonts of the first screens are
      // downloaded now.
      document.fonts.add(face);
      if (startupFonts.includes(family) && style === 'normal') loading.push(face.load().catch(console.warn));
    }
  }
  await Promise.race([Promise.all(loading), new Promise((resolve) => setTimeout(resolve, loadTimeout))]);
}
