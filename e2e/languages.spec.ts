import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import { findInStock } from '../backend/testing.ts';
import type { Table } from '../src/i18n/keys.ts';
import { collectTexts } from '../src/i18n/testing.ts';
import { automationIds } from '../src/ui/automation/index.ts';
import { expect, test } from './test.ts';
import { fillStorage, openLink, prepareGuest } from './visitors.ts';

const { EmailInput, PasswordInput } = automationIds.LoginScreen;

/** The app's languages except English, each with the folder of its texts. */
const languages = {
  'cs-CZ': 'czCZ',
  'da-DK': 'daDK',
  'de-DE': 'deDE',
  'es-ES': 'esES',
  'fr-CA': 'frCA',
  'fr-FR': 'frFR',
  'it-IT': 'itIT',
  'nl-NL': 'nlNL',
  'pl-PL': 'plPL',
  'sv-SE': 'svSE',
};

const textFolder = join(import.meta.dirname, '../src/i18n');
const readTable = (path: string): Table => JSON.parse(readFileSync(join(textFolder, path), 'utf8'));

function loadTexts(table: string) {
  const files = readdirSync(join(textFolder, table)).filter((name) => name.endsWith('.json'));
  return new Map(files.flatMap((name) => [...collectTexts(readTable(join(table, name)))]));
}

const americanTexts = loadTexts('enUS');
const britishTexts = new Map([...americanTexts, ...collectTexts(readTable('enUK.json'))]);

const normalizeText = (text: string) => text.trim().replace(/\s+/g, ' ').toLowerCase();

/**
 * Returns a function that checks whether a text on the screen is one of `texts`. Placeholders in `texts` match any
 * value. Ignores `texts` without words.
 */
function createTextMatcher(texts: Iterable<unknown>) {
  const patterns = [...texts].map((text) => normalizeText(String(text)).split(/\{\{\w+\}\}/));
  const worded = patterns.filter((pieces) => pieces.some((piece) => /\p{L}{2}/u.test(piece)));
  const pattern = new RegExp(`^(${worded.map((pieces) => pieces.map(RegExp.escape).join('.+')).join('|')})$`);
  return (text: string) => pattern.test(normalizeText(text));
}

/** Returns the texts of the screen in front, and the titles and buttons whose text is cut off. */
const readScreenTexts = (page: Page) =>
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
        (element.scrollWidth > element.clientWidth + 1 || element.scrollHeight > element.clientHeight + 4) &&
        getComputedStyle(element).display !== 'inline',
    );
    const textOf = ({ textContent }: Element) => textContent ?? '';
    return { texts: written.map(textOf), cut: cut.map(textOf) };
  });

test.use({ viewport: { width: 360, height: 640 } });

for (const [locale, table] of Object.entries(languages))
  test(`${locale}: the texts of five main screens are translated, and titles and buttons are not cut off`, async ({
    page,
    consoleErrors,
  }) => {
    const english = locale === 'fr-CA' ? americanTexts : britishTexts;
    const texts = new Map([...english, ...loadTexts(table)]);
    const [isEnglish, isTranslation] = [createTextMatcher(english.values()), createTextMatcher(texts.values())];
    const answers: Promise<string>[] = [];
    page.on('response', (response) => {
      if (response.headers()['content-type']?.includes('json')) answers.push(response.text().catch(() => ''));
    });
    const untranslated: string[] = [];
    const cutOff: string[] = [];
    const check = async (screen: string) => {
      await page.screenshot({ path: `screenshots/language-${locale}-${screen}.png`, scale: 'css' });
      const content = await readScreenTexts(page);
      untranslated.push(...content.texts.filter((text) => isEnglish(text) && !isTranslation(text)));
      cutOff.push(...content.cut);
    };

    await prepareGuest(page);
    const noGuests = { feature: 'app_gated_checkout', enabled: false };
    await fillStorage(page, { DEV_TOOLS_FEATURE_FLAG_OVERRIDES: JSON.stringify([noGuests]) });
    await page.goto(`/?env=${locale === 'fr-CA' ? 'vka' : 'vke'}_local&locale=${locale}&link=vell://app/shop`);
    const logIn = page.getByRole('button', { name: String(texts.get('PreLogin.LOG_IN')).toLowerCase(), exact: true });
    await expect(logIn).toBeVisible();
    await expect(page.locator('html')).toHaveAttribute('lang', new RegExp(`^${locale.slice(0, 2)}`));
    await check('start');

    await logIn.click();
    const email = page.getByTestId(EmailInput).last();
    // The form is still sliding in. The click waits until it has stopped, so the screenshot shows the whole form.
    await email.click();
    await check('sign-in');
    await email.fill(signIns.european.uid);
    await page.getByTestId(PasswordInput).last().fill(signIns.european.password);
    await page.keyboard.press('Enter');

    await expect(page.getByRole('menuitem').first()).toBeVisible();
    await check('shop');
    await openLink(page, `/shop/product/${findInStock('shirt')}`);

    const addToBag = page.getByTestId('ProductDisplay.AddToBagButton.ID').filter({ visible: true });
    await expect(addToBag).toBeVisible();
    await check('product');
    const added = page.waitForResponse(/\/entries/);
    await addToBag.click();
    await added;

    // Opens the bag without a click, because the message about the added product may cover the button.
    if (locale === 'fr-CA') await openLink(page, '/cart');
    else
      await page
        .getByRole('button', { name: String(texts.get('ImageAltText.GO_TO_CART')), exact: true })
        .last()
        .press('Enter');
    await expect(page.getByTestId('Cart.OrderCheckOut.ID')).toBeVisible();
    await check('bag');

    // Until the member has a bag in this country, requests for it fail with 400, and the browser logs an error.
    expect(consoleErrors.splice(0).filter((error) => !error.includes('400 (Bad Request)'))).toEqual([]);
    // Texts from the back end can be in English in every language, so they are ignored.
    const backEndTexts = (await Promise.all(answers)).join().toLowerCase();
    expect(untranslated.filter((text) => !backEndTexts.includes(`"${normalizeText(text)}"`))).toEqual([]);
    expect(cutOff).toEqual([]);
  });
