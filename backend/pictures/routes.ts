import { findCategory } from '../catalogue/categories.ts';
import { productViews, type View } from '../catalogue/images.ts';
import type { Item } from '../catalogue/styles.ts';
import { type Call, Reply, refusal } from '../http/call.ts';
import type { Routes } from '../http/router.ts';
import { drawCategory } from './categories.ts';
import { drawEditorial, isScene } from './editorials.ts';
import { createFilm } from './films.ts';
import { drawOnce } from './pictureCache.ts';
import { drawnWidth, encodeJpeg, type PictureSize, requestedSize } from './pictures.ts';
import { drawProduct, drawSwatch } from './products.ts';

/** The ratio of width to height of all product pictures in the app. */
const productRatio = 0.72;

const unknownPicture = ({ path }: Call) => refusal('UnknownResourceError', `There is no picture ${path}`, 404);

async function sendPicture(
  name: string,
  size: PictureSize,
  draw: (width: number) => string | Promise<Buffer>,
): Promise<Reply> {
  const { width, height, quality } = size;
  const encoded = async () => encodeJpeg(await draw(drawnWidth(size)), size);
  const picture = await drawOnce(`${name} ${width} ${height} ${quality}`, encoded);
  return new Reply(200, picture, { 'content-type': 'image/jpeg', 'cache-control': 'max-age=3600' });
}

const isView = (name: string): name is View => productViews.some((view) => view === name);

/** Sends the requested part of a film, because video players load films in parts. */
function sendPart({ headers }: Call, bytes: Buffer): Reply {
  const common = { 'content-type': 'video/mp4', 'accept-ranges': 'bytes', 'cache-control': 'max-age=3600' };
  const [, from = '', to = ''] = /^bytes=(\d+)-(\d*)$/.exec(headers.range ?? '') ?? [];
  if (!from) return new Reply(200, bytes, common);
  const start = Number(from);
  const end = Math.min(bytes.length - 1, to ? Number(to) : bytes.length);
  if (start > end) return new Reply(416, '', { 'content-range': `bytes */${bytes.length}` });
  const range = `bytes ${start}-${end}/${bytes.length}`;
  return new Reply(206, bytes.subarray(start, end + 1), { ...common, 'content-range': range });
}

const filmWidth = 576;

export const pictureRoutes: Routes = {
  'GET /products/:file': (call) => {
    const { params, query, shop } = call;
    const [, code = '', view = ''] = /^(\d{9})-(\w+)\.jpg$/.exec(params.file ?? '') ?? [];
    const item = shop.catalogue.findItem(code);
    if (!item || !(isView(view) || view === 'swatch')) throw unknownPicture(call);
    const querySize = requestedSize(query);
    const ratio = view === 'swatch' ? 1 : productRatio;
    const size = { ...querySize, height: querySize.height ?? Math.round(querySize.width / ratio) };
    return sendPicture(`${code} ${view}`, size, (width) =>
      isView(view) ? drawProduct(item, view, width, size.width === size.height) : drawSwatch(item, width),
    );
  },
  'GET /editorials/:file': (call) => {
    const name = /^([\w-]+)\.jpg$/.exec(call.params.file ?? '')?.[1] ?? '';
    if (!isScene(name)) throw unknownPicture(call);
    return sendPicture(name, requestedSize(call.query), (width) => drawEditorial(name, width));
  },
  'GET /categories/:file': (call) => {
    const category = findCategory(/^(\w+)\.jpg$/.exec(call.params.file ?? '')?.[1] ?? '');
    if (!category) throw unknownPicture(call);
    return sendPicture(`category ${category.id}`, requestedSize(call.query), (width) => drawCategory(category, width));
  },
  'GET /films/:file': async (call) => {
    const name = /^([\w-]+)\.mp4$/.exec(call.params.file ?? '')?.[1] ?? '';
    const item = call.shop.catalogue.findItem(name);
    if (!item && !isScene(name)) throw unknownPicture(call);
    const draw = async () =>
      createFilm(isScene(name) ? await drawEditorial(name, filmWidth) : drawProduct(item as Item, 'front', filmWidth));
    return sendPart(call, await drawOnce(`film ${name}`, draw));
  },
};
