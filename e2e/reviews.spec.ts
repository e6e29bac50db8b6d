import type { Page } from '@playwright/test';
import { styles } from '../backend/catalogue/styles.ts';
import { reviewsOf } from '../backend/reviews/reviews.ts';
import type { BackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareMember } from './visitors.ts';

const { DetailedProductReview: ids, ReviewScreen: form } = automationIds;

const style = styles.find((candidate) => {
  const reviews = reviewsOf(candidate);
  return (
    reviews.length > 20 && reviews.filter(({ Photos }) => Photos.length).length > 3 && candidate.saleState === 'normal'
  );
});
const code = style?.items[0]?.code ?? '';

const saveScreenshot = (page: Page, name: string) => takeScreenshot(page, `reviews-${name}`);

async function openReviews(page: Page, backEnd: BackEnd) {
  await prepareMember(page, backEnd);
  await page.goto(`/?env=vka_local&link=${encodeURIComponent(`vell://app/shop/product/${code}`)}`);
  await page
    .getByRole('link', { name: /^\d\.\d \/ 5/ })
    .first()
    .click();
  await expect(page.getByTestId(ids.RatingSnapshotTitle)).toBeVisible();
}

const getRequests = async (backEnd: BackEnd, path: string) =>
  (await new Phone(backEnd).control({})).log.filter((entry) => entry.path === path);

test('reviews can be filtered by stars and by height, rated once, and their photos enlarged', async ({
  page,
  backEnd,
}) => {
  await openReviews(page, backEnd);
  await saveScreenshot(page, 'list');
  const fives = reviewsOf(style ?? fail()).filter(({ Rating }) => Rating === 5);
  await page.getByTestId(ids.SnapshotRows.replace('{{index}}', '5')).click();
  const filter = page.getByRole('button', { name: /^Filter active icon/ });
  await expect(filter).toHaveAccessibleName('Filter active icon (1)');

  await expect(page.getByTestId(ids.UserReviewName.replace('{{index}}', '1'))).toBeInViewport();
  await expect(page.getByTestId(ids.TotalReviewCount)).not.toBeInViewport();

  const yes = page.getByTestId(ids.PositiveFeedback).first();
  const count = Number(/\d+/.exec((await yes.textContent()) ?? '')?.[0]);
  await yes.dblclick();
  await expect(yes).toHaveText(`Yes (${count + 1})`);
  await expect(yes).toBeDisabled();
  expect(await getRequests(backEnd, '/data/submitfeedback.json')).toHaveLength(1);
  await saveScreenshot(page, 'five-stars');

  await filter.click();
  await page.getByRole('button', { name: 'REVIEWER HEIGHT' }).click();
  const tall = fives.filter(({ ContextDataValues }) => ContextDataValues.Height?.Value === '56to60').length;
  await expect(page.getByRole('checkbox', { name: '4 stars' })).toBeEnabled();
  await page.getByRole('checkbox', { name: `5'6" - 6'0"` }).click();
  await saveScreenshot(page, 'filter');
  await page.getByRole('button', { name: `show (${tall})` }).click();
  await expect(page.getByRole('button', { name: 'Filter active icon (2)' })).toBeVisible();
  await expect(page.getByTestId(ids.PositiveFeedback)).toHaveCount(tall);

  await page
    .getByRole('button', { name: /^User can view full image/ })
    .first()
    .click();
  await saveScreenshot(page, 'photo');
  await page
    .getByRole('button', { name: /^User Can zoom the image/ })
    .first()
    .click();
  await expect(page.getByRole('img', { name: 'User Can zoom the image' })).toBeVisible();
  await saveScreenshot(page, 'zoom');
});

test('if filtered reviews cannot be loaded, the previous ones disappear, and the screen offers a retry', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await openReviews(page, backEnd);
  await expect(page.getByTestId(ids.PositiveFeedback).first()).toBeVisible();
  await new Phone(backEnd).control({ next: { route: 'GET */reviews.json', status: 503, body: {} } });
  await page.getByTestId(ids.SnapshotRows.replace('{{index}}', '3')).click();
  const retry = page.getByRole('button', { name: 'Try again' });
  await expect(retry).toBeInViewport();
  await expect(page.getByTestId(ids.PositiveFeedback)).toHaveCount(0);
  await saveScreenshot(page, 'failed');
  // The app now does not know which filters have reviews, so all filters can be chosen.
  await page.getByRole('button', { name: 'Filter active icon (1)' }).click();
  await page.getByRole('checkbox', { name: '4 stars' }).click();
  await expect(page.getByRole('button', { name: /^show \(\d+\)$/ })).toBeVisible();
  await page.getByRole('button', { name: 'close' }).last().click();
  await retry.click();
  await expect(page.getByTestId(ids.UserReviewName.replace('{{index}}', '1'))).toBeInViewport();
  expect(consoleErrors.splice(0).filter((error) => !error.includes('503'))).toEqual([]);
});

test('a review can be sent again after a failure and a lost answer, and its photo is uploaded only once', async ({
  page,
  backEnd,
  consoleErrors,
}) => {
  await openReviews(page, backEnd);
  await page.getByTestId(ids.WriteAReview).click();
  const send = page.getByTestId(form.SubmitReviewButton);
  await send.click();
  await expect(page.getByText('Please select a rating')).toBeVisible();
  await saveScreenshot(page, 'incomplete');
  await page.getByRole('checkbox', { name: '4 stars' }).click();
  await page.getByTestId(form.ReviewTitleInput).fill('Worn daily');
  const text = 'I have worn these for two months now and like them more each day.';
  await page.getByTestId(form.ReviewTextContainer).fill(text);
  const chooser = page.waitForEvent('filechooser');
  await page.getByTestId(form.AddPhotoButton).click();
  await (await chooser).setFiles('assets/pictures/sliderThumb.png');
  await expect(page.getByRole('button', { name: 'Remove photo 1' })).toBeVisible();
  await page.getByTestId(form.NameInput).fill('ada');
  await page.getByTestId(form.EmailInput).fill('ada@example.com');
  await page.getByTestId(form.SubmitButtonCheckbox).click();
  await saveScreenshot(page, 'written');
  await new Phone(backEnd).control({
    next: [
      { route: 'POST */data/submitreview.json', status: 503, body: {} },
      { route: 'POST */data/submitreview.json', loseAnswer: true },
    ],
  });
  await send.click();
  const popup = page.getByRole('button', { name: 'continue' });
  await popup.click();
  await expect(popup).toBeHidden();
  await expect(page.getByTestId(form.ReviewTextContainer)).toHaveValue(text);
  // The browser itself repeats a request whose answer was lost, so this press sends two requests.
  await send.click();
  await expect(page.getByText('Review posted')).toBeVisible();
  await expect(send).toBeHidden();
  const submissions = await getRequests(backEnd, '/data/submitreview.json');
  expect(submissions.map(({ status }) => status)).toEqual([503, 200, 200]);
  const query = new URLSearchParams(submissions.at(-1)?.query);
  expect(query.get('Rating')).toBe('4');
  expect(query.get('PhotoUrl_1')).toMatch(/^http/);
  expect(await getRequests(backEnd, '/data/uploadphoto.json')).toHaveLength(1);
  expect(consoleErrors.splice(0).filter((error) => !error.includes('503'))).toEqual([]);
});
