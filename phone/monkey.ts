import { setTimeout as pause } from 'node:timers/promises';
import { type SimulatedPhone, toAppLink } from './phone.ts';

const linkPaths = [
  '/shop',
  '/shop/products/men_jeans',
  '/shop/product/100000002',
  '/cart',
  '/profile',
  '/orderHistory',
  '/contactUs',
  '/findAStore',
  '/discover',
  '/favorites',
  '/login',
];

/** Pauses between two actions, in milliseconds: from a double tap to a person who reads first. */
const pauses = [30, 90, 180, 320, 550, 1500];

const exitButtons = [
  'PopUpModal.CloseButton.ID',
  'NavigationBar.CloseButton.ID',
  'NavigationBar.BackButton.ID',
  // The label of close buttons without a test id, such as those of videos and stories.
  'Close current screen',
];

/**
 * Checks that a shopper can get back to the tabs, or to the sign-in, from the current screen. Otherwise reports a
 * fault.
 */
async function checkExit(phone: SimulatedPhone, chance: () => number) {
  const start = await phone.ask('read');
  for (let step = 0; step < 40; step++) {
    await pause(700);
    const isOut = await phone.ask('isAtTabs');
    if (isOut || (await phone.ask('read')).some((line) => /^log in$/i.test(line))) return;
    let hasPressed = false;
    for (const name of exitButtons) hasPressed ||= await phone.ask('press', name);
    if (!hasPressed && phone.system === 'android') await phone.ask('goBack');
    if (!hasPressed && step > 4) await phone.ask('pressAny', chance());
  }
  phone.faults.push(
    `There is no way out. It was:\n  ${start.join('\n  ')}\nand is:\n  ${(await phone.ask('read')).join('\n  ')}`,
  );
}

/**
 * Presses random buttons, sometimes very fast. Also goes back, follows links, switches to another app, and restarts
 * this app as if the phone had stopped it in the background. The same seed starts the same sequence of random choices.
 */
export async function pressRandomButtons(
  phone: SimulatedPhone,
  seconds: number,
  seed: number,
  log: (text: string) => void,
) {
  const end = Date.now() + seconds * 1000;
  let state = seed;
  const chance = () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
  const pick = <Item>(items: Item[]) => items[Math.floor(chance() * items.length)] as Item;
  const earlierFaultCount = phone.faults.length;
  const actions: string[] = [];
  for (let step = 1; Date.now() < end; step++) {
    const path = pick(linkPaths);
    const [actionChance, faultCount] = [chance(), phone.faults.length];
    let action = `follows ${path}`;
    if (actionChance < 0.05) await phone.ask('follow', toAppLink(path));
    else if (actionChance < 0.09) {
      action = 'looks at another app';
      await phone.ask('leave');
      await pause(pick(pauses));
      await phone.ask('comeBack');
    } else if (actionChance < 0.095) {
      action = 'finds the app ended';
      await phone.restartApp();
    } else if (actionChance < 0.19) {
      action = 'goes back';
      await phone.ask('goBack');
    } else action = `presses ${await phone.ask('pressAny', chance())}`;
    actions.push(action);
    await pause(pick(pauses));
    if (step % 25 === 0) await checkExit(phone, chance);
    if (phone.faults.length > faultCount)
      log(
        `After step ${step}: ${phone.faults.length - earlierFaultCount} faults. The shopper ${actions.slice(-12).join(', ')}`,
      );
  }
}
