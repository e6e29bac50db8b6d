import type { Page } from '@playwright/test';
import { signIns } from '../backend/members/seeds.ts';
import type { BackEnd } from '../backend/server.ts';
import { Phone } from '../backend/testing.ts';
import { createSecureStore } from '../src/platform/storage/core.ts';

/** What earlier starts have left on the phone. */
const keep = (page: Page, entries: Record<string, string>) =>
  page.addInitScript((kept) => {
    // Once: what the app changes later must hold.
    if (sessionStorage.getItem('isKept')) return;
    sessionStorage.setItem('isKept', 'true');
    for (const [key, text] of Object.entries(kept)) localStorage.setItem(key, text);
  }, entries);

/** The phone's questions are answered already. */
const answers = { '@app_tracking_transparency': 'true', push_permission: 'true', location_permission: 'true' };

/** The same button counts presses within half a second as one, so a test waits like a person before the next. */
export const takeBreath = () => new Promise((resolve) => setTimeout(resolve, 500));

/** Browsers leave a field as the mouse goes down, and a button that moves with what the field says loses the press. */
export async function leaveFields(page: Page) {
  await page.evaluate(() => (document.activeElement as HTMLElement | null)?.blur());
  await takeBreath();
}

export const comeBack = (page: Page) => keep(page, answers);

type Staged = { stage: { emit(kind: string, event: string, payload: unknown): void } };

/** Something happens to the phone, such as a link that arrives. */
export const tell = (page: Page, kind: string, event: string, payload: unknown) =>
  page.evaluate(([kind, event, payload]) => (globalThis as unknown as Staged).stage.emit(kind, event, payload), [
    kind,
    event,
    payload,
  ] as const);

export const follow = (page: Page, path: string) => tell(page, 'links', 'url', { url: `vell://app${path}` });

/** The phone's secure store holds a session, which may be long over. */
export async function comeBackWith(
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
  await keep(page, { ...answers, ...more, ...Object.fromEntries(stored) });
}

export async function comeBackAsMember(page: Page, backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.regular)).body;
  await phone.shop('POST', '/carts');
  await comeBackWith(page, refresh_token);
}

/** A member in London. */
export async function comeBackAsEuropean(page: Page, backEnd: BackEnd) {
  const phone = new Phone(backEnd);
  const { refresh_token = '' } = (await phone.signIn(signIns.european)).body;
  await phone.ask('POST', '/vma/commerce/v1/vellGBSite/users/current/carts');
  await comeBackWith(page, refresh_token, { uid: signIns.european.uid, more: { country: 'GB' } });
  return phone;
}
