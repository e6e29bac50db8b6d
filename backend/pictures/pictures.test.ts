import sharp from 'sharp';
import { items } from '../catalogue/styles.ts';
import { type BackEnd, startBackEnd } from '../server.ts';
import { download } from '../testing.ts';
import { requestedSize } from './pictures.ts';

let backEnd: BackEnd;
beforeAll(async () => {
  backEnd = await startBackEnd();
});
afterAll(() => backEnd.close());

const readPicture = async (path: string) => {
  const { status, bytes } = await download(`${backEnd.origin}/pictures/${path}`);
  return { status, size: status === 200 ? await sharp(bytes).metadata() : undefined };
};

const itemsByGarment = [...new Map(items.map((item) => [item.style.line.garment, item])).entries()];

test.each(itemsByGarment)('a %s has pictures from all sides', async (_, { code }) => {
  for (const view of ['front', 'back', 'detail', 'backDetail', 'swatch']) {
    expect(await readPicture(`products/${code}-${view}.jpg?wid=36&hei=50`)).toMatchObject({
      status: 200,
      size: { format: 'jpeg', width: 36, height: 50 },
    });
  }
});

test.each([
  ['a named rendition', '$thumb_mobile$', { width: 160, height: 222 }],
  ['the square rendition of the bag', '$cart_mobile$', { width: 260, height: 260 }],
  ['the image server’s own parameters', '$fmt=jpg&qlt=70&fit=crop,1&wid=150&hei=200', { width: 150, height: 200 }],
])('the size of a picture can come from %s', async (_, query, size) => {
  expect((await readPicture(`products/${items[0]?.code}-front.jpg?${query}`)).size).toMatchObject(size);
});

test('no picture is larger than a screen needs', () => {
  expect(requestedSize(new URLSearchParams('wid=99999&hei=99999&qlt=300'))).toEqual({
    width: 1600,
    height: 2400,
    quality: 95,
  });
});

test.each(['products/999999999-front.jpg', `products/${items[0]?.code}-inside.jpg`, 'editorials/constructor.jpg'])(
  'the unknown picture %s is not found',
  async (path) => {
    expect((await readPicture(path)).status).toBe(404);
  },
);

test('a film can be loaded as a whole or in parts', async () => {
  const address = `${backEnd.origin}/pictures/films/${items[0]?.code}.mp4`;
  const { type, bytes } = await download(address);
  expect(type).toBe('video/mp4');
  expect(bytes.toString('latin1', 4, 8)).toBe('ftyp');
  const part = await download(address, { range: 'bytes=4-7' });
  expect(part).toMatchObject({ status: 206, bytes: bytes.subarray(4, 8) });
});
