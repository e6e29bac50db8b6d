/*
 * Turns two finished JPEG pictures into MP4 films, one after the other, each from a single still
 * 400 pixels wide. main.ts must run first, because it writes interstitial.jpg and intro_4.jpg to
 * assets/pictures.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { createFilm } from '../../backend/pictures/films.ts';
import { projectFolder } from '../tools.ts';

// Creates the app's videos from its pictures: npx node scripts/pictures/films.ts

const pictureByFilm = { Intro_1_low: 'interstitial', Intro_Loyalty_1: 'intro_4' };

const assets = join(projectFolder, 'assets');
mkdirSync(join(assets, 'films'), { recursive: true });
for (const [name, picture] of Object.entries(pictureByFilm)) {
  const still = await sharp(join(assets, 'pictures', `${picture}.jpg`))
    .resize(400)
    .toBuffer();
  writeFileSync(join(assets, 'films', `${name}.mp4`), await createFilm(still));
}
