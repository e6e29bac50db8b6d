import { seededRandom } from '../random.ts';
import { darken, lighten } from './cloth.ts';
import { drawLandscape, type Landscape } from './landscapes.ts';

/** A kite. The running child in the scene holds its string. */
const kite = `<path d="M508 1052 Q640 900 782 560" fill="none" stroke="#39403a" stroke-width="2.4"/>
  <path d="M782 452 L842 548 L790 640 L726 558Z" fill="#b8433a"/><path d="M782 452 L790 640 L726 558Z" fill="#8f2f2b"/><path d="M726 558 L842 548" stroke="#f0e2c4" stroke-width="5"/>
  <path d="M790 640 q-26 30 0 58 t-4 62" fill="none" stroke="#b8433a" stroke-width="5"/>`;

const washingLine = `<path d="M70 1290 L78 560 M1010 1290 L1002 560" stroke="#2a1c18" stroke-width="17" stroke-linecap="round"/>
  <path d="M34 590 H120 M960 590 H1046" stroke="#2a1c18" stroke-width="12"/><path d="M78 588 Q540 664 1002 588" fill="none" stroke="#241a18" stroke-width="5"/>`;

/** Cloths in an indigo dyeworks. Each was dyed longer than the one before. */
function drawDyedCloths(): string {
  const dye = ['#dfe3e2', '#a9bfd0', '#6f93b8', '#42689a', '#264377', '#18274c'];
  const cloths = dye.map((colour, i) => {
    const [left, wide, hem] = [40 + i * 170, 186, 1120 + seededRandom(`hem ${i}`) * 90];
    const folds = Array.from({ length: 13 }, (_, fold) => {
      const light = seededRandom(`fold ${i} ${fold}`);
      const shade = light > 0.5 ? lighten(colour, (light - 0.5) * 0.4) : darken(colour, (0.5 - light) * 0.75);
      return `<stop offset="${fold / 12}" stop-color="${shade}"/>`;
    });
    const swing = (seededRandom(`swing ${i}`) - 0.3) * 60;
    return `<linearGradient id="dye-${i}" x2="1" y2="0.08">${folds.join('')}</linearGradient>
    <path d="M${left} 420 Q${left + wide / 2} 436 ${left + wide} 420 Q${left + wide + 18 + swing * 0.2} 800 ${left + wide + swing} ${hem} q-${wide / 4} 26 -${wide / 2} 2 t-${wide / 2} 6 Q${left + swing * 0.2 - 8} 800 ${left} 420Z" fill="url(#dye-${i})"/>
    <path d="M${left + 12} 408 V440 M${left + wide - 12} 408 V440" stroke="#6b4a2c" stroke-width="9"/>`;
  });
  return `<path d="M-20 416 H1100" stroke="#4a3220" stroke-width="14"/><path d="M26 1300 L40 360 M1062 1300 L1046 360" stroke="#3b271a" stroke-width="19"/>${cloths.join('')}`;
}

export const outdoors = {
  desert: {
    sky: ['#2f4a63', '#7d8a92', '#e0a97c', '#f3c795'],
    sun: { x: 760, y: 860, size: 54, colour: '#ffd9a0' },
    air: '#d9a27f',
    ground: '#4a2f28',
    ridges: [
      { y: 930, high: 190, shape: 'steep' },
      { y: 1000, high: 210, shape: 'steep' },
      { y: 1080, high: 60, shape: 'soft' },
      { y: 1230, high: 60, shape: 'flat' },
    ],
    figures: [],
    extra: washingLine,
  },
  road: {
    sky: ['#39546b', '#8c9496', '#dfae83', '#f6d3a2'],
    sun: { x: 300, y: 710, size: 50, colour: '#ffdfa8' },
    air: '#d6a98a',
    ground: '#43312c',
    ridges: [
      { y: 850, high: 220, shape: 'steep' },
      { y: 950, high: 90, shape: 'soft' },
      { y: 1140, high: 70, shape: 'flat' },
    ],
    figures: [{ pose: 'walking', x: 640, y: 1126, size: 330 }],
  },
  meadow: {
    sky: ['#7d9cab', '#c2cbc4', '#eedfc3'],
    sun: { x: 260, y: 430, size: 70, colour: '#fff0cf' },
    air: '#d8cfb4',
    ground: '#57502f',
    ridges: [
      { y: 810, high: 140, shape: 'soft' },
      { y: 910, high: 140, shape: 'soft' },
      { y: 1040, high: 120, shape: 'soft' },
      { y: 1200, high: 80, shape: 'flat' },
    ],
    figures: [{ pose: 'striding', x: 600, y: 1186, size: 430 }],
  },
  coast: {
    sky: ['#4f7390', '#9db6bf', '#f0dcb6'],
    sun: { x: 800, y: 690, size: 50, colour: '#fff0c8' },
    air: '#c3cdc6',
    ground: '#2f4a4c',
    ridges: [
      { y: 770, high: 260, shape: 'peaks' },
      { y: 890, high: 220, shape: 'peaks' },
      { y: 1010, high: 160, shape: 'soft' },
      { y: 1180, high: 90, shape: 'flat' },
    ],
    figures: [
      { pose: 'standing', x: 450, y: 1172, size: 330 },
      { pose: 'standing', x: 580, y: 1172, size: 304, isTurned: true },
    ],
  },
  hill: {
    sky: ['#5f93ad', '#a9c6c4', '#f1dfb4'],
    sun: { x: 190, y: 900, size: 56, colour: '#ffe9b0' },
    air: '#cfd2a6',
    ground: '#4c5a33',
    ridges: [
      { y: 1060, high: 120, shape: 'soft' },
      { y: 1150, high: 130, shape: 'soft' },
      { y: 1260, high: 60, shape: 'soft' },
    ],
    figures: [
      { pose: 'running', x: 460, y: 1240, size: 220 },
      { pose: 'running', x: 250, y: 1236, size: 170 },
    ],
    extra: kite,
  },
  dyeworks: {
    sky: ['#8fb0bb', '#d5d3bd', '#f2d9ae'],
    sun: { x: 900, y: 330, size: 46, colour: '#fff0c6' },
    air: '#d9c39a',
    ground: '#70462f',
    ridges: [
      { y: 960, high: 130, shape: 'soft' },
      { y: 1090, high: 90, shape: 'soft' },
      { y: 1250, high: 40, shape: 'flat' },
    ],
    figures: [],
    extra: drawDyedCloths(),
  },
} satisfies Record<string, Landscape>;

export const drawOutdoors = (name: keyof typeof outdoors, width: number, length: number, sceneWidth: number): string =>
  drawLandscape(name, outdoors[name], width, length, sceneWidth);
