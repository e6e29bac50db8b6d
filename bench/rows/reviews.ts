import type { Browser } from '@playwright/test';
import { styles } from '../../backend/catalogue/styles.ts';
import { reviewsOf } from '../../backend/reviews/reviews.ts';
import { Phone } from '../../backend/testing.ts';
import type { Review, ReviewList } from '../../src/records/review.ts';
import { measureInTurns, type Row } from '../row.ts';
import { scrollDown } from '../scrolling.ts';
import { openApp } from '../shopper.ts';

const reviewedProduct = styles.find((style) => style.saleState === 'normal' && reviewsOf(style).length > 20);

async function measureScrolling(browser: Browser, origin: string, count: number): Promise<number> {
  const link = encodeURIComponent(`vell://app/shop/product/${reviewedProduct?.items[0]?.code}`);
  const phone = new Phone({ origin, close: async () => {} });
  const page = await openApp(browser, `${origin}/?env=vka_local&link=${link}`);
  // Repeats the product's reviews until the list has `count` of them, all in one answer.
  await page.route(/\/data\/reviews.json\?.*Limit=7&/, async (route) => {
    const { pathname, search } = new URL(route.request().url());
    const { body: list } = await phone.sendRequest<ReviewList>('GET', pathname + search, { site: 'reviews' });
    const Results = Array.from({ length: count }, (_, at) => ({
      ...(list.Results[at % list.Results.length] as Review),
      Id: `review-${at}`,
    }));
    const headers = { 'access-control-allow-origin': '*' };
    await route.fulfill({ headers, json: { ...list, Results, TotalResults: count } });
  });
  await page
    .getByRole('link', { name: /^\d\.\d \/ 5/ })
    .first()
    .click();
  await page.getByTestId('DetailedProductReview.UserReviewName.1.ID').waitFor();
  await page.waitForTimeout(1000);
  return (await scrollDown(page)).work;
}

export default {
  title: 'Work for scrolling down ten screens of 2,000 reviews / of 50',
  unit: 'ms',
  measure: ({ browser, origin }) =>
    measureInTurns(
      5,
      () => measureScrolling(browser, origin, 2000),
      () => measureScrolling(browser, origin, 50),
    ),
} satisfies Row;
