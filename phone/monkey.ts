import { setTimeout as pause } from 'node:timers/promises';
import type { SimulatedPhone } from './phone.ts';

const paths = [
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

/** Somebody presses whatever is there, goes back now and then, and follows links. The same seed does the same. */
export async function pressAnything(
  phone: SimulatedPhone,
  seconds: number,
  seed: number,
  tell: (text: string) => void,
) {
  const end = Date.now() + seconds * 1000;
  let state = seed;
  const chance = () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
  const known = phone.faults.length;
  for (let step = 1; Date.now() < end; step++) {
    const path = paths[Math.floor(chance() * paths.length)] as string;
    const [what, faults] = [chance(), phone.faults.length];
    let done = `follows ${path}`;
    if (what < 0.06) await phone.follow(path);
    else if (what < 0.14) {
      done = 'goes back';
      await phone.ask('goBack');
    } else done = `presses ${await phone.ask('pressAny', chance())}`;
    await pause(550);
    if (phone.faults.length > faults) tell(`After step ${step}, which ${done}: ${phone.faults.length - known} faults`);
  }
}
