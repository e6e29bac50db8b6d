import type { Page } from '@playwright/test';
import { expect, test } from './test.ts';

/** Waits for the event `end`, and returns all events that the test pages have recorded since the last call. */
async function takeEvents(page: Page, end: string): Promise<string[]> {
  const notes = () => page.evaluate<string[]>(`stage.calls('trial').map(({ op }) => op)`);
  await expect.poll(notes).toContain(end);
  const all = await notes();
  await page.evaluate('stage.reset()');
  return all;
}

test('tabs, pushes, modals, popups, toasts and a new root send the right events in the right sequence', async ({
  page,
}) => {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const isFocused = (id: string) =>
    expect.poll(() => page.evaluate(`document.activeElement.closest('[id^=screen-]')?.innerText`)).toContain(id);

  await page.goto('/?env=merak_store');
  await expect(page.getByRole('main')).toBeVisible();
  await page.keyboard.press('Control+Shift+S');
  await press('Walk through the trial pages');
  await press('Close');
  expect(await takeEvents(page, 'mount Bag')).toEqual([
    'setRoot',
    '- EnvNotReadyScreen',
    'mount Shop',
    '+ Shop',
    'mount Bag',
  ]);
  await page.screenshot({ path: 'screenshots/navigation-tabs.png' });

  // Opens a page in each tab. Both pages stay open when the tab changes.
  await press('push');
  expect(await takeEvents(page, 'push settled')).toEqual(['push', 'mount Shop+', '- Shop', '+ Shop+', 'push settled']);
  await isFocused('Shop+');
  await page.getByRole('tab', { name: 'Bag, 3' }).click();
  expect(await takeEvents(page, '+ Bag')).toEqual(['tab 1', '- Shop+', '+ Bag']);
  await press('push');
  await press('push');
  await takeEvents(page, '+ Bag++');
  await press('remove the page below');
  expect(await takeEvents(page, 'remove the page below settled')).toEqual([
    'pop',
    'unmount Bag+',
    'remove the page below settled',
  ]);

  // Opens a modal with a second page, and a popup that leaves the modal visible.
  await press('show a modal');
  expect(await takeEvents(page, 'show a modal settled')).toEqual([
    'showModal',
    'mount Modal',
    '- Bag++',
    '+ Modal',
    'show a modal settled',
  ]);
  await expect(page.getByRole('tab')).toHaveCount(0);
  await press('push');
  await takeEvents(page, 'push settled');
  await press('show a popup');
  expect(await takeEvents(page, 'show a popup settled')).toEqual([
    'showModal',
    'mount Popup',
    '+ Popup',
    'show a popup settled',
  ]);
  await press('show a toast');
  await expect(page.getByRole('button', { name: 'A toast', exact: true })).toBeVisible();
  await takeEvents(page, 'show a toast settled');
  await page.screenshot({ path: 'screenshots/navigation-popup.png' });

  // The browser's Back button and Escape close what is in front.
  await page.goBack();
  expect(await takeEvents(page, 'unmount Popup')).toEqual([
    'dismissModal',
    '- Popup',
    'dismissed Popup',
    'unmount Popup',
  ]);
  await isFocused('Modal+');
  await page.keyboard.press('Escape');
  expect(await takeEvents(page, 'unmount Modal+')).toEqual(['pop', '- Modal+', '+ Modal', 'unmount Modal+']);

  await press('show a popup');
  await takeEvents(page, 'show a popup settled');
  await press('dismiss all');
  expect(await takeEvents(page, 'dismiss all settled')).toEqual([
    'dismissAllModals',
    '- Popup',
    '- Modal',
    'dismissed Popup',
    'dismissed Modal',
    '+ Bag++',
    'unmount Modal',
    'unmount Popup',
    'dismiss all settled',
  ]);

  await press('start anew');
  expect(await takeEvents(page, 'start anew settled')).toEqual([
    'setRoot',
    '- Bag++',
    'unmount Shop',
    'unmount Shop+',
    'unmount Bag',
    'unmount Bag++',
    'mount New',
    '+ New',
    'start anew settled',
  ]);
  // The toast is still visible after the change of the root.
  await press('A toast');
  await expect(page.getByRole('button', { name: 'A toast', exact: true })).toBeHidden();
});

test('a system dialog covers everything, and has the focus until it is answered', async ({ page }) => {
  const ask = () =>
    page.evaluate(`stage.ask({
      kind: 'trial', op: 'ask', args: [], title: 'Allow notifications?', text: 'We tell you when your order is on its way.',
      choices: [{ label: 'Allow', answer: 'granted' }, { label: 'Not now', answer: 'denied' }], fallback: 'denied',
    })`);
  await page.goto('/?env=merak_store');
  await expect(page.getByRole('main')).toBeVisible();

  const allowed = ask();
  await expect(page.getByRole('button', { name: 'Allow' })).toBeFocused();
  await expect(page.getByRole('main')).toHaveCount(0);
  await page.screenshot({ path: 'screenshots/navigation-question.png' });
  await page.keyboard.press('Enter');
  expect(await allowed).toBe('granted');
  await expect(page.getByRole('main')).toBeVisible();

  const refused = ask();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  await page.keyboard.press('Escape');
  expect(await refused).toBe('denied');
});
