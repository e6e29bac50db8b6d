import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';
import { createSecureStore } from '../src/platform/storage/core.ts';

/** Fills the phone's storage with data, as if the shopper had already used the edition that the page opens first. */
export const fillStorage = (page: Page, entries: Record<string, string>) =>
  page.addInitScript((storedTexts) => {
    // Runs only once, so that a reload keeps the data that the app has changed since.
    const mark = `isKept:${Object.keys(storedTexts)}`;
    if (sessionStorage.getItem(mark)) return;
    sessionStorage.setItem(mark, 'true');
    const environment = new URLSearchParams(location.search).get('env') ?? 'vka_local';
    for (const [key, text] of Object.entries(storedTexts)) localStorage.setItem(`${environment}:${key}`, text);
  }, entries);

/** The shopper has already answered these permission dialogs. */
const permissionAnswers = {
  '@app_tracking_transparency': 'true',
  push_permission: 'true',
  location_permission: 'true',
};

/**
 * Buttons ignore a second press within half a second, so a test waits this long before it presses the same button
 * again.
 */
export const waitUntilButtonsRespond = () => new Promise((resolve) => setTimeout(resolve, 500));

/**
 * Removes the focus from a field before a button is pressed. Otherwise the field loses the focus when the mouse button
 * goes down. Its error message may then move the button, and the press misses.
 */
export async function removeFocus(page: Page) {
  await page.evaluate(() => (document.activeElement as HTMLElement | null)?.blur());
  await waitUntilButtonsRespond();
}

export const prepareGuest = (page: Page) => fillStorage(page, permissionAnswers);

type GlobalWithStage = { stage: { emit(kind: string, event: string, payload: unknown): void } };

/** Simulates an event of the phone, such as a link that arrives. */
export const emitPhoneEvent = (page: Page, kind: string, event: string, payload: unknown) =>
  page.evaluate(
    ([kind, event, payload]) => (globalThis as unknown as GlobalWithStage).stage.emit(kind, event, payload),
    [kind, event, payload] as const,
  );

export const openLink = (page: Page, path: string) =>
  emitPhoneEvent(page, 'links', 'url', { url: `vell://app${path}` });

/** Fills the phone's secure storage with the session of a member. The token may be an expired one. */
export async function prepareSession(
  page: Page,
  refreshToken: string,
  { uid, more = {} }: { uid: string; more?: Record<string, string> } = signIns.regular,
) {
  const stored = new Map<string, string>();
  const name = (key: string) => `secure:Vells-Service:${key}`;
  const secure = createSecureStore({
    get: async (key) => stored.get(name(key)) ?? null,
    set: async (key, text) => void stored.set(name(key), text),
    remove: async (key) => void stored.delete(name(key)),
  });
  const store = { android: 'Vells-Prefs', ios: 'Vells-Service' };
  await secure.set('refreshToken-vells', refreshToken, store);
  await secure.set('username-vells', uid, store);
  await fillStorage(page, { ...permissionAnswers, ...more, ...Object.fromEntries(stored) });
}

export async function prepareMember(page: Page, backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  await phone.sendToShop('POST', '/carts');
  await prepareSession(page, refresh_token);
}

/** Prepares the phone of a member in London who has an empty bag. */
export async function prepareEuropeanMember(page: Page, backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.european)).body;
  await phone.sendRequest('POST', '/vma/commerce/v1/vellGBSite/users/current/carts');
  await prepareSession(page, refresh_token, { uid: signIns.european.uid, more: { country: 'GB' } });
  return phone;
}
