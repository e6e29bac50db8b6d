import type { Locator, Page } from '@playwright/test';
import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { emitPhoneEvent, prepareGuest, prepareMember, waitUntilButtonsRespond } from './visitors.ts';

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `discover-${name}`);

const editions = [
  { place: 'Austin', query: 'env=vka_local', headline: /denim days are here/ },
  { place: 'Berlin', query: 'env=vke_local&locale=de-DE', headline: /für jedes wetter angezogen/ },
  { place: 'Bengaluru', query: 'env=merak_local&locale=en-IN', headline: /blue takes its time/ },
];
for (const { place, query, headline } of editions)
  test(`${place}: the first tab shows the newest story, and its products open`, async ({
    page,
    backEnd,
    consoleErrors,
  }) => {
    await (place === 'Austin' ? prepareGuest(page) : prepareMember(page, backEnd));
    await page.goto(`/?${query}`);
    await page.getByRole('tab').first().click();
    await expect(page.getByRole('link', { name: headline })).toBeVisible();
    await saveScreenshot(page, place);
    const product = page.getByRole('link', { name: /sneakers/i }).first();
    await product.scrollIntoViewIfNeeded();
    await saveScreenshot(page, `${place}-products`);
    await product.click();
    await expect(page.getByTestId('ProductDisplay.ProductTitle.ID')).toHaveText(/sneakers/i);
    // Until the member has a bag in this country, requests for it fail with 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
  });

async function openFeed(page: Page) {
  await prepareGuest(page);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/discover')}`);
  await page.mouse.move(200, 400);
}

/** Scrolls in steps, because the list renders its lower parts only when they are almost in view. */
const scrollTo = (page: Page, target: Locator) =>
  expect(async () => {
    await page.mouse.wheel(0, 300);
    await expect(target).toBeInViewport({ timeout: 500 });
  }).toPass();

test('a video only plays while it is in view; its card opens a story with links to the shop', async ({ page }) => {
  const isPlaying = () => page.evaluate(() => [...document.querySelectorAll('video')].map(({ paused }) => !paused));
  await openFeed(page);
  const trucker = page.getByRole('button', { name: 'Read the story' });
  await scrollTo(page, trucker);
  await expect.poll(isPlaying).toContain(true);
  await saveScreenshot(page, 'film');
  await trucker.click();

  const story = page.getByRole('dialog');
  await expect(story.getByText('Two pockets, seven buttons')).toBeAttached();
  await expect.poll(isPlaying).not.toContain(true);
  await saveScreenshot(page, 'story');
  const shopButton = story.getByRole('button', { name: 'shop trucker jackets' });
  await scrollTo(page, shopButton);
  await saveScreenshot(page, 'story-end');
  await shopButton.click();
  await expect(page).toHaveURL(/#ProductListScreen$/);
  await page.getByRole('button', { name: 'Return to previous screen' }).click();
  // After closing the list, the feed is still at the same place.
  await expect(trucker).toBeInViewport();
  await expect.poll(isPlaying).toContain(true);
});

test('a tap on a page of a story opens the next one, and a tap on the last page closes the story', async ({ page }) => {
  await openFeed(page);
  const fits = page.getByRole('button', { name: 'See the fits' });
  await scrollTo(page, fits);
  await fits.click();
  await saveScreenshot(page, 'pages');
  await page.getByRole('link', { name: /wide leg, high rise/ }).click({ position: { x: 200, y: 200 } });
  for (const headline of [/straight from waist to hem/, /relaxed, never sloppy/]) {
    const next = page.getByRole('link', { name: headline });
    await expect(next).toBeInViewport({ ratio: 0.9 });
    await waitUntilButtonsRespond();
    await next.click({ position: { x: 200, y: 200 } });
  }
  await expect(page).toHaveURL(/#DiscoverScreen$/);
});

/** Simulates the marketing service, which delivers these messages to the inbox. */
const deliverMessages = (page: Page, cards: object[]) =>
  emitPhoneEvent(page, 'marketing', 'contentCardsUpdated', { cards });

const createMessage = (id: number, title: string, extras = {}) => ({
  ...{ id: String(id), title, type: 'Classic', cardDescription: 'A few words about it.', created: id },
  ...{ extras: { location: 'inbox', ...extras }, viewed: false, dismissed: false },
});

test('a member opens the newest message and its link, and deletes another message after a swipe', async ({
  page,
  backEnd,
}) => {
  await prepareMember(page, backEnd);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/profile')}`);
  await expect(page.getByText('There’s nothing in your inbox.')).toBeVisible();
  const imageURL = `${backEnd.origin}/pictures/editorials/denim-days.jpg?wid=400`;
  const messageDetails = '<p>Until <b>Sunday</b>.</p>';
  const leading = { imageURL, messageDetails, ctaTitle: 'See them', ctaURL: 'vell://app/shop/products/men_jeans' };
  await deliverMessages(page, [
    createMessage(1, 'One'),
    createMessage(2, 'Two'),
    createMessage(3, 'Three'),
    createMessage(4, 'Your jeans', leading),
  ]);
  await page.getByText('Your jeans').scrollIntoViewIfNeeded();
  await expect(page.getByText('One', { exact: true })).toBeHidden();
  await saveScreenshot(page, 'profile-inbox');

  await page.getByRole('link', { name: 'View All' }).click();
  const inbox = page.getByRole('dialog');
  await expect(inbox.getByText('One', { exact: true })).toBeVisible();
  await saveScreenshot(page, 'inbox');
  // Swipes the row aside, which uncovers its REMOVE button.
  const row = inbox.getByRole('link', { name: /Three/ });
  await row.hover();
  await page.mouse.wheel(150, 0);
  await waitUntilButtonsRespond();
  await saveScreenshot(page, 'inbox-swiped');
  await inbox.getByRole('button', { name: 'REMOVE' }).nth(1).click();
  await page.getByRole('button', { name: 'remove selected item' }).click();
  await expect(inbox.getByText('Three')).toHaveCount(0);

  await inbox.getByRole('link', { name: /Your jeans/ }).click();
  const link = page.getByRole('button', { name: 'see them' });
  await expect(link).toBeVisible();
  await saveScreenshot(page, 'message');
  await link.click();
  await expect(page).toHaveURL(/#ProductListScreen$/);
});

test('a drop that is already on sale opens its products, and a member can ask for a notification of the next drop', async ({
  page,
  backEnd,
}) => {
  await prepareMember(page, backEnd);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/upcomingDrops')}`);
  const notify = page.getByRole('button', { name: /^notify me, after dark/ });
  await notify.scrollIntoViewIfNeeded();
  await saveScreenshot(page, 'drops');
  await notify.click();
  await page.getByRole('button', { name: 'Allow', exact: true }).click();
  await page.getByRole('button', { name: 'confirm' }).click();
  await expect(page.getByRole('button', { name: /^we'll notify you/ })).toBeVisible();
  await page.getByRole('button', { name: /^shop now, the indigo workshop/ }).click();
  await expect(page.getByRole('heading', { name: /^The Indigo Workshop \(\d+\)/ })).toBeVisible();
});

test('a member can enter a sweepstakes only once', async ({ page, backEnd }) => {
  await prepareMember(page, backEnd);
  const open = async () => {
    await page.goto(`/?env=vka_local&link=${encodeURIComponent('vell://app/landingPage/gold-loop')}`);
    const enter = page.getByRole('button', { name: 'enter', exact: true });
    await enter.scrollIntoViewIfNeeded();
    return enter;
  };
  await (await open()).dblclick();
  await expect(page.getByText('Good luck')).toBeVisible();
  await saveScreenshot(page, 'sweepstakes');
  await (await open()).click();
  await expect(page.getByText('You are in already')).toBeVisible();
});
