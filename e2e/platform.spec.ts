import type { Locator, Page } from '@playwright/test';
import { expect, test } from './test.ts';
import { drag } from './touch.ts';

/** Returns the events that the test page for the platform has recorded, each with its values in one line. */
const getEvents = (page: Page) =>
  page.evaluate<string[]>(`stage.calls('gallery').map(({ op, args }) => [op, ...args].join(' '))`);

async function openGalleryPage(page: Page, name: string) {
  await page.goto('/?env=merak_store');
  await expect(page.getByRole('main')).toBeVisible();
  await page.keyboard.press('Control+Shift+S');
  await page.getByRole('button', { name: 'Show what the platform draws' }).click();
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('button', { name, exact: true }).click();
}

test('a pager sends events when a drag begins and ends, and an event with its position when it stops', async ({
  page,
}) => {
  await openGalleryPage(page, 'Pager');
  await drag(page, 'pager', [
    { x: 250, y: 40 },
    { x: 50, y: 40 },
  ]);
  // On a slow machine, the pager may stop one page later.
  await expect.poll(() => getEvents(page)).toContainEqual(expect.stringMatching(/^rest [36]00$/));
  const events = await getEvents(page);
  expect(events.map((event) => event.replace(/ \d+$/, ''))).toEqual(['begin drag', 'end drag', 'rest']);
});

test('a long list renders only nearby rows, refreshes when pulled, stops at the edge of a row, and always uses its current event handlers', async ({
  page,
}) => {
  await openGalleryPage(page, 'Long list');
  await expect.poll(() => getEvents(page)).toContain('in view 1 Row 0');
  await drag(page, 'list', [
    { x: 50, y: 15 },
    { x: 50, y: 150 },
  ]);
  await expect.poll(() => getEvents(page)).toContain('refresh');
  await page.getByText('Next round').click();
  await drag(page, 'list', [
    { x: 50, y: 190 },
    { x: 50, y: 15 },
  ]);
  // Rows are 40 points high, so the list stops at a multiple of 40. A smooth scroll may miss it by one point.
  await expect.poll(() => getEvents(page)).toContainEqual(expect.stringMatching(/^rest \d*([02468][01]|[13579]9)$/));
  expect((await getEvents(page)).some((event) => event.startsWith('in view 2'))).toBe(true);
  // The list has 1000 rows. After a fast scroll, it may still contain more than a hundred.
  expect(await page.getByText(/^Row \d+$/).count()).toBeLessThan(500);
});

test('the app learns how many lines a text fills', async ({ page }) => {
  await openGalleryPage(page, 'Lines');
  const { height = 0 } = (await page.getByText('These words stand').boundingBox()) ?? {};
  expect(height).toBeGreaterThan(60);
  await expect(page.getByText(`${Math.round(height / 20)} lines`)).toBeVisible();
});

test('the page ends above the keyboard and its toolbar, which disappear after editing', async ({ page }) => {
  await openGalleryPage(page, 'Typing');
  const bar = page.getByText('Bar on the keyboard');
  const edges = async (element: Locator) => {
    const { y = 0, height = 0 } = (await element.boundingBox()) ?? {};
    return { top: y, bottom: y + height };
  };
  const end = () => edges(page.getByText('The end of the page'));
  const before = await end();
  await page.evaluate(`stage.emit('keyboard', 'height', 300)`);
  await page.getByLabel('Name').fill('Ann');
  await expect(bar).toBeVisible();
  expect((await edges(bar)).bottom).toBe(844 - 300);
  await expect.poll(async () => (await end()).bottom).toBeLessThanOrEqual((await edges(bar)).top);
  await page.getByLabel('Name').press('Enter');
  await expect(bar).toBeHidden();
  await expect.poll(end).toEqual(before);
  expect(await getEvents(page)).toEqual(['end editing Ann']);
});

test('two fingers enlarge a picture, and one finger moves it no further than its edge', async ({ page }) => {
  // In a wide window, the app does not begin at the edge of the window.
  await page.setViewportSize({ width: 1280, height: 900 });
  await openGalleryPage(page, 'Zooming');
  const picture = async () => (await page.getByTestId('picture').boundingBox()) ?? { x: 0, width: 0 };
  const { x: left } = await picture();
  await drag(
    page,
    'zoom',
    [
      { x: 80, y: 100 },
      { x: 20, y: 100 },
    ],
    [
      { x: 120, y: 100 },
      { x: 180, y: 100 },
    ],
  );
  await expect.poll(async () => (await picture()).width).toBeGreaterThan(350);
  await drag(page, 'zoom', [
    { x: 20, y: 100 },
    { x: 380, y: 100 },
  ]);
  await expect.poll(async () => Math.round((await picture()).x)).toBe(left);
});

test('an info bubble opens beside the pressed text, and the app learns when an animation has ended', async ({
  page,
}) => {
  await openGalleryPage(page, 'Bubble');
  await page.getByText('What is this?').click();
  await expect(page.getByText('An explanation')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByText('An explanation')).toBeHidden();
  await page.getByRole('button', { name: 'Moving', exact: true }).click();
  await expect.poll(() => getEvents(page)).toEqual(['anchor pressed', 'animated true']);
  await page.getByText('Turn round').click();
  await expect.poll(() => getEvents(page)).toContain('animated false');
});

test('a web page and the app exchange messages, and the page opens only allowed addresses', async ({
  page,
  baseURL,
}) => {
  await openGalleryPage(page, 'Page');
  const inside = page.frameLocator('iframe');
  await page.getByText('Send a message').click();
  await expect(inside.getByText('a message from the app')).toBeVisible();
  for (const name of ['Say hello', 'Down', 'To the bag', 'Your label', 'Pay']) await inside.getByText(name).click();
  await inside.getByText('Elsewhere').click();
  await expect(page.getByText('not loaded')).toBeVisible();
  expect(await getEvents(page)).toEqual([
    `goes to ${baseURL}/shop/`,
    'message height true',
    `loaded ${baseURL}/shop/`,
    'message hello',
    'goes to vell://app/cart',
    `opens ${baseURL}/shop/label.pdf`,
    `goes to ${baseURL}/pay`,
    'goes to https://example.com/',
    'loaded https://example.com/',
  ]);
});

test('a page without scripts is shown without errors', async ({ page }) => {
  await openGalleryPage(page, 'Page without scripts');
  await expect(page.frameLocator('iframe').getByText('The end')).toBeVisible();
  expect(await getEvents(page)).toEqual(['loaded']);
});

test('system dialogs and the stage panel can be used above a modal window', async ({ page }) => {
  await openGalleryPage(page, 'Window');
  const link = page.getByRole('link', { name: 'Ask' });
  await link.click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Yes' }).click();
  await link.press('Enter');
  await expect(page.getByRole('button', { name: 'Yes' })).toBeFocused();
  await page.keyboard.press('Control+Shift+S');
  await page.getByRole('button', { name: 'A keyboard 300 high' }).click();
  await page.screenshot({ path: 'screenshots/platform-window.png' });
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  expect(await getEvents(page)).toEqual(['answered', 'answered']);
  await expect(link).toBeVisible();
});

test('the stage panel also has buttons for parts of the phone that the app has not used yet', async ({ page }) => {
  await page.goto('/?env=merak_store');
  await expect(page.getByRole('main')).toBeVisible();
  await page.keyboard.press('Control+Shift+S');
  await expect(page.getByRole('button', { name: 'The next sheet is closed' })).toBeVisible();
});

test('a video starts by itself', async ({ page }) => {
  // Records a short video in the browser, so that the project needs no file for it.
  await page.goto('/');
  const film = await page.evaluate(async () => {
    const canvas = document.createElement('canvas');
    const pen = canvas.getContext('2d');
    const recorder = new MediaRecorder(canvas.captureStream(), { mimeType: 'video/webm' });
    const parts: Blob[] = [];
    recorder.ondataavailable = ({ data }) => parts.push(data);
    recorder.start();
    for (let picture = 0; picture < 20; picture += 1) {
      pen?.fillRect(picture * 10, 0, 5, 50);
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
    await new Promise((resolve) => {
      recorder.onstop = resolve;
      recorder.stop();
    });
    return [...new Uint8Array(await new Blob(parts).arrayBuffer())];
  });
  await page.route('**/film.mp4', (route) => route.fulfill({ body: Buffer.from(film), contentType: 'video/webm' }));
  await openGalleryPage(page, 'Film');
  await expect.poll(() => getEvents(page)).toContainEqual(expect.stringMatching(/^of /));
  expect(await getEvents(page)).toContain('rate 1');
});

test('drawings have all their shapes, and links in markup can be pressed', async ({ page }) => {
  await openGalleryPage(page, 'Drawings');
  await page.screenshot({ path: 'screenshots/platform-drawings.png' });
  expect(await page.locator('svg path').count()).toBe(2);
  await page.getByRole('button', { name: 'Markup', exact: true }).click();
  await page.screenshot({ path: 'screenshots/platform-markup.png' });
  await page.getByRole('link', { name: 'guide' }).click();
  expect(await getEvents(page)).toEqual(['link https://example.com/care']);
});

test('the simulated map, scanner and photo picker return what was chosen', async ({ page }) => {
  await openGalleryPage(page, 'Places');
  await page.getByRole('button', { name: 'South' }).click();
  await page.getByRole('button', { name: 'Scanner', exact: true }).click();
  await page.getByLabel('Code').fill('0123');
  await page.getByText('Read code').click();
  expect(await getEvents(page)).toEqual(['shop South', 'read 0123']);

  await page.getByRole('button', { name: 'Photo picker', exact: true }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('Choose a photo').click();
  await (await chooser).setFiles('assets/icon.png');
  await expect(page.getByRole('img', { name: 'Chosen photo' })).toBeVisible();
});
