import { takeScreenshot } from './screen.ts';
import { expect, test } from './test.ts';
import { prepareMember } from './visitors.ts';

test("India's list has prices in rupees, and several filters that can be cleared at once", async ({
  page,
  backEnd,
}) => {
  await prepareMember(page, backEnd);
  await page.goto(
    `/?env=merak_local&link=${encodeURIComponent('vell://app/shop/products/men_jeans?headerTitle=Jeans')}`,
  );
  const title = page.getByRole('heading', { name: /^Jeans \(\d+\)$/ });
  await expect(title).toBeVisible();
  const all = await title.textContent();
  await expect(page.getByText(/^₹/).filter({ visible: true }).first()).toBeVisible();
  await takeScreenshot(page, 'list-india');

  await page.getByTestId('Search.FilterButton.ID').click();
  await page.getByRole('button', { name: 'Color' }).click();
  const blue = page.getByRole('checkbox', { name: 'Blue', exact: true });
  const black = page.getByRole('checkbox', { name: 'Black', exact: true });
  await blue.click();
  await black.click();
  await expect(blue).toBeChecked();
  await expect(black).toBeChecked();
  await page.getByTestId('Filter.ShowButton.ID').click();
  await expect(page.getByRole('button', { name: 'Remove Blue' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Remove Black' })).toBeVisible();
  await page.screenshot({ path: 'screenshots/list-india-filtered.png', scale: 'css' });

  await page.getByRole('button', { name: 'Clear all' }).click();
  await expect(page.getByRole('button', { name: 'Remove Blue' })).toBeHidden();
  await expect(title).toHaveText(all ?? '');
});
