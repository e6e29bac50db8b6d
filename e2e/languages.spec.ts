import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { inStock } from '../backend/testing.ts';
import { type Table, textsByKey } from '../src/i18n/keys.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { comeBack, follow } from './visitors.ts';

const { LoginScreen: login } = automationIds;

const languages = {
  'cs-CZ': 'czCZ',
  'de-DE': 'deDE',
  'fr-FR': 'frFR',
  'nl-NL': 'nlNL',
  'pl-PL': 'plPL',
  'fr-CA': 'frCA',
};

const folder = join(import.meta.dirname, '../src/i18n');

function textsOf(table: string) {
  const files = readdirSync(join(folder, table)).filter((name) => name.endsWith('.json'));
  const sections = files.map((name): Table => JSON.parse(readFileSync(join(folder, table, name), 'utf8')));
  return new Map(sections.flatMap((section) => [...textsByKey(section)]).map(([key, text]) => [key, String(text)]));
}

const plain = (text: string) => text.trim().replace(/\s+/g, ' ').toLowerCase();
const english = textsOf('enUS');

/** English texts that a language has other words for. What it leaves out reads the same there, or is English on purpose. */
function findEnglish(texts: ReadonlyMap<string, string>) {
  const meant = new Set([...english].map(([key, text]) => plain(texts.get(key) ?? text)));
  return new Set([...english.values()].map(plain).filter((text) => /\p{L}{2}/u.test(text) && !meant.has(text)));
}

/** What the screen in front says, and which of its titles and buttons are cut off. */
const look = (page: Page) =>
  page.evaluate(() => {
    const isInFront = (element: Element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return width > 1 && element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    };
    const written = [...document.querySelectorAll('#root *')].filter(
      (element) => [...element.childNodes].some(({ nodeType }) => nodeType === Node.TEXT_NODE) && isInFront(element),
    );
    const cut = written.filter(
      (element) =>
        element.closest('[role=button], [role=heading], [role=tab], button, h1, h2') &&
        element.scrollWidth > element.clientWidth + 1 &&
        getComputedStyle(element).display !== 'inline',
    );
    const textOf = ({ textContent }: Element) => textContent ?? '';
    return { texts: written.map(textOf), cut: cut.map(textOf) };
  });

test.use({ viewport: { width: 360, height: 640 } });

for (const [locale, table] of Object.entries(languages))
  test(`${locale}: from the start to the bag no English is left, and titles and buttons fit`, async ({
    page,
    consoleErrors,
  }) => {
    const texts = textsOf(table);
    const foreign = findEnglish(texts);
    const faults: string[] = [];
    const check = async (screen: string) => {
      await page.screenshot({ path: `screenshots/language-${locale}-${screen}.png`, scale: 'css' });
      const { texts: seen, cut } = await look(page);
      const left = seen.filter((text) => foreign.has(plain(text)));
      faults.push(...new Set([...left, ...cut.map((text) => `${text}…`)].map((text) => `${screen}: ${text}`)));
    };

    await comeBack(page);
    await page.addInitScript(() => {
      const noGuests = { feature: 'app_gated_checkout', enabled: false };
      localStorage.setItem('DEV_TOOLS_FEATURE_FLAG_OVERRIDES', JSON.stringify([noGuests]));
    });
    const link = encodeURIComponent(`vell://app/shop/product/${inStock('shirt')}`);
    await page.goto(`/?env=${locale === 'fr-CA' ? 'vka' : 'vke'}_local&locale=${locale}&link=${link}`);
    const logIn = page.getByRole('button', { name: texts.get('PreLogin.LOG_IN') });
    await expect(logIn).toBeVisible();
    await check('start');

    await logIn.click();
    await page.getByTestId(login.EmailInput).last().fill(signIns.european.uid);
    await check('sign-in');
    await page.getByTestId(login.PasswordInput).last().fill(signIns.european.password);
    await page.keyboard.press('Enter');

    const addToBag = page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true });
    await expect(addToBag).toBeVisible();
    await check('product');
    await addToBag.click();
    await expect(page.getByRole('alert')).toBeVisible();
    if (locale === 'fr-CA') await follow(page, '/cart');
    else
      await page
        .getByRole('button', { name: texts.get('ImageAltText.GO_TO_CART') })
        .last()
        .click();
    await expect(page.getByTestId('Cart.OrderCheckOut.ID')).toBeVisible();
    await check('bag');

    // Who has no bag in a country yet gets one there, and the browser reports that there was none.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
    expect(faults).toEqual([]);
  });
