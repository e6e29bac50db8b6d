import { generateCustomGalleryImageSizeUrl } from './giftCards';
import { filterImages, getHDImageUrl, getProductImageSize, ImageFormatGroup } from './images';

const gridImage = { url: 'https://img/1?$Grid_Mobile$', format: 'Grid_Mobile' };
const regularImage = { url: 'https://img/1?$Regular_Mobile$', format: 'Regular_Mobile' };

test('returns the pictures of one format, without duplicates', () => {
  const images = [gridImage, regularImage, { ...regularImage }, { ...regularImage, url: '' }];
  expect(filterImages(images)).toEqual([regularImage]);
  expect(filterImages(images, { group: ImageFormatGroup.Grid })).toEqual([gridImage]);
  expect(filterImages(images, { group: ImageFormatGroup.Grid, format: 'Regular_Mobile' })).toEqual([regularImage]);
  expect(filterImages(images, { group: ImageFormatGroup.Cart })).toEqual([]);
  expect(filterImages(undefined)).toEqual([]);
  expect(filterImages(images, { forceS7FormatOverride: '$&' })).toEqual([
    { url: 'https://img/1?$$&$', format: 'override' },
  ]);
});

test('calculates the picture size from the screen width', () => {
  expect(getProductImageSize(375).width).toBeCloseTo(326.9875);
  expect(getProductImageSize(375).height).toBeCloseTo(455.986);
  expect(getProductImageSize(375, 0).width).toBeCloseTo(334.9875);
});

test('requests another size from the picture server', () => {
  expect(getHDImageUrl('https://img/1?$a$&b$')).toBe('https://img/1?$fmt=jpg&qlt=70&fit=crop,1&wid=1500&hei=2000');
  expect(getHDImageUrl('https://img/1')).toBe('https://img/1');
  expect(generateCustomGalleryImageSizeUrl('https://img/1?$qv_desktop_full$')).toContain('?fmt=png&');
  expect(generateCustomGalleryImageSizeUrl('')).toBeUndefined();
});
