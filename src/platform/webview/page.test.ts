import { createFramedPage } from './page';

jest.mock('@/platform/fonts/families', () => ({
  fontFamilies: { Arial: [{ path: 'http://localhost/arial.ttf' }] },
}));

test.each([
  ['a whole page', '<!doctype html>\n<html lang="en"><head><title>x</title>', '<head>'],
  ['a page without a head', '<!DOCTYPE html><p>x</p>', '<!DOCTYPE html>'],
  ['a page without a doctype', '<p>x</p>', ''],
])('%s connects to the app before its own scripts run', (_name, html, before) => {
  const page = createFramedPage(html, { url: 'http://localhost/a?b="&c' });
  const [start = ''] = page.split('<meta');
  expect(start.endsWith(before)).toBe(true);
  expect(page).toContain('<base href="http://localhost/a?b=&quot;&amp;c">');
});

test('replaces the names of the app’s fonts, as pages write them for iOS and for Android, with URLs', () => {
  const html = `<style>@font-face{src:local('Arial'),url("file:///android_asset/fonts/Arial.ttf")} a{b:url(Other.otf)}</style>`;
  const page = createFramedPage(html, {});
  expect(page).toContain('url("http://localhost/arial.ttf")');
  expect(page).toContain('url(Other.otf)');
});
