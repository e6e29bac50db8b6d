import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { projectFolder } from '../tools.ts';

// Creates the app's pictures: npx node scripts/pictures/main.ts

// The font family for each font name of the app. The fonts come from the app's own packages, because this machine may
// not have them.
const fontFamilies = { 'Interstate-Bold': 'Overpass', 'Arial-BoldMT': 'Arimo' };
const folder = mkdtempSync(join(tmpdir(), 'vells-pictures-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
const fonts = Object.values(fontFamilies).map(
  (name) => `<dir>${join(projectFolder, 'node_modules/@expo-google-fonts', name.toLowerCase(), '700Bold')}</dir>`,
);
writeFileSync(join(folder, 'fonts.conf'), `<fontconfig>${fonts.join('')}<cachedir>${folder}</cachedir></fontconfig>`);
// sharp reads this variable when it is loaded, so sharp must be imported afterwards.
process.env.FONTCONFIG_FILE = join(folder, 'fonts.conf');
const { default: sharp } = await import('sharp');
const { appIcon, nativePictures, shortcutIcons } = await import('./appIcon.ts');
const { sampleIcons, createSamplePhotos } = await import('./samples.ts');
const { flatPictures, onboardingPictures, scenePictures } = await import('./scenes.ts');
const { frameworkPictures, smallPictures } = await import('./small.ts');

function draw(svg: string, scale: number) {
  const named = Object.entries(fontFamilies).reduce(
    (text, [face, family]) => text.replaceAll(`"${face}"`, `"${family}" font-weight="700"`),
    svg,
  );
  return sharp(Buffer.from(named), { density: 72 * scale });
}

const pngOptions = { palette: true, quality: 90, effort: 10 };

/**
 * Writes each picture in the given scales. If there are several, the phone uses the one that fits the resolution of its
 * screen.
 */
async function writePictures(all: Record<string, string>, scales: number[], type: 'png' | 'jpg', folder = 'pictures') {
  mkdirSync(join(projectFolder, 'assets', folder), { recursive: true });
  for (const [name, svg] of Object.entries(all))
    for (const scale of scales) {
      const file = join(
        projectFolder,
        'assets',
        folder,
        `${name}${scale === 1 || scales.length === 1 ? '' : `@${scale}x`}.${type}`,
      );
      const drawn = draw(svg, scale);
      await (type === 'png' ? drawn.png(pngOptions) : drawn.jpeg({ quality: 74, mozjpeg: true })).toFile(file);
    }
}

await writePictures(smallPictures, [1, 2, 3], 'png');
await writePictures(frameworkPictures, [1, 2, 3], 'png', 'framework');
await writePictures(sampleIcons, [1, 2, 3], 'png', 'framework/samples');
for (const [name, picture] of await createSamplePhotos())
  writeFileSync(join(projectFolder, 'assets/framework/samples', `${name}.jpg`), picture);
await writePictures(flatPictures, [2], 'png');
await writePictures(onboardingPictures, [2], 'png');
await writePictures(scenePictures, [2], 'jpg');
await writePictures(nativePictures, [1], 'png', 'native');
await writePictures(shortcutIcons, [8], 'png', 'native');
await draw(appIcon, 1).flatten().png(pngOptions).toFile(join(projectFolder, 'assets/icon.png'));
