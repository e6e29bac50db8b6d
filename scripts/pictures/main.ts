import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { project } from '../tools.ts';

// Creates the app's pictures: node scripts/pictures/main.ts

// The font family for each font name of the app. The fonts come from the app's own packages, because this machine may
// not have them.
const faces = { 'Interstate-Bold': 'Overpass', 'Arial-BoldMT': 'Arimo' };
const folder = mkdtempSync(join(tmpdir(), 'vells-pictures-'));
process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
const fonts = Object.values(faces).map(
  (name) => `<dir>${join(project, 'node_modules/@expo-google-fonts', name.toLowerCase(), '700Bold')}</dir>`,
);
writeFileSync(join(folder, 'fonts.conf'), `<fontconfig>${fonts.join('')}<cachedir>${folder}</cachedir></fontconfig>`);
// sharp reads this variable when it is loaded, so sharp must be imported afterwards.
process.env.FONTCONFIG_FILE = join(folder, 'fonts.conf');
const { default: sharp } = await import('sharp');
const { appIcon, nativePictures, shortcuts } = await import('./appIcon.ts');
const { sampleIcons, samples } = await import('./samples.ts');
const { objects, pages, photographs } = await import('./scenes.ts');
const { framework, small } = await import('./small.ts');

function draw(svg: string, scale: number) {
  const named = Object.entries(faces).reduce(
    (text, [face, family]) => text.replaceAll(`"${face}"`, `"${family}" font-weight="700"`),
    svg,
  );
  return sharp(Buffer.from(named), { density: 72 * scale });
}

const png = { palette: true, quality: 90, effort: 10 };

/** Writes each picture in several sizes. The phone uses the one that fits the resolution of its screen. */
async function write(all: Record<string, string>, scales: number[], type: 'png' | 'jpg', folder = 'pictures') {
  mkdirSync(join(project, 'assets', folder), { recursive: true });
  for (const [name, svg] of Object.entries(all))
    for (const scale of scales) {
      const file = join(
        project,
        'assets',
        folder,
        `${name}${scale === 1 || scales.length === 1 ? '' : `@${scale}x`}.${type}`,
      );
      const drawn = draw(svg, scale);
      await (type === 'png' ? drawn.png(png) : drawn.jpeg({ quality: 74, mozjpeg: true })).toFile(file);
    }
}

await write(small, [1, 2, 3], 'png');
await write(framework, [1, 2, 3], 'png', 'framework');
await write(sampleIcons, [1, 2, 3], 'png', 'framework/samples');
for (const [name, picture] of await samples())
  writeFileSync(join(project, 'assets/framework/samples', `${name}.jpg`), picture);
await write(objects, [2], 'png');
await write(pages, [2], 'png');
await write(photographs, [2], 'jpg');
await write(nativePictures, [1], 'png', 'native');
await write(shortcuts, [8], 'png', 'native');
await draw(appIcon, 1).flatten().png(png).toFile(join(project, 'assets/icon.png'));
