import { type App, pause } from './phone';
import { type Control, look, type View } from './view';

export const card = '4111111111111111';
const pin = '1234';

/** A number from 0 to 1, the same ones for the same seed. */
export function createChance(seed: number) {
  let state = seed * 7919 + 1;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}
type Chance = () => number;
const pick = <Item>(chance: Chance, items: readonly Item[]) => items[Math.floor(chance() * items.length)] as Item;

export type Visitor = { username: string; password: string };
const visitor = (name: string): Visitor => ({ username: `${name}@example.com`, password: 'Cotton-2026' });
/** One for each edition. */
export const visitors = { vka_local: visitor('sam'), vke_local: visitor('ella'), merak_local: visitor('asha') };

const links = ['shop/product/100370006', 'cart', 'cart', 'cart', 'orderHistory', 'profile', 'favorites', 'login'];

/** What belongs into a field, by its name. Now and then something else is typed. */
const entries: [name: RegExp, text: (visitor: Visitor) => string][] = [
  [/password/i, ({ password }) => password],
  [/e-?mail|username/i, ({ username }) => username],
  [/cvv|security code|cvnumber/i, () => '123'],
  [/gift card number/i, () => '600649000000000000500'],
  [/\bpin\b(?! code)/i, () => pin],
  [/card number/i, () => card],
  [/expir|mm\/yy/i, () => '09/31'],
  [/promo/i, () => 'SAVE10'],
  [/pin code/i, () => '560001'],
  [/zip|postal|postcode/i, () => '78701'],
  [/phone|mobile/i, () => '4155550100'],
  [/first name/i, () => 'Sam'],
  [/last name|surname/i, () => 'Rivera'],
  [/name/i, () => 'Sam Rivera'],
  [/city|town/i, () => 'Austin'],
  [/address|street/i, () => '12 Juniper Road'],
];

const ordering = /OrderCheckOut|PlaceOrder|OrderWith|BuyWith|ApplePay|GooglePay/i;

/** What leads to an order is pressed more often, and what leads away from the shop never. */
const interest: [name: RegExp, weight: number][] = [
  [/development menu|delete|country|language/i, 0],
  [ordering, 20],
  [/AddToBag|LoginButton|log in|continue|use this|save|set preferences|apply\b/i, 8],
  [/minus|go back|close|cancel|Summary/i, 0.5],
  [/PaymentContainer|PaymentDetails|Confirm|NetworkError/i, 10],
  [/\[(Cart|Checkout|Shipping|Delivery|Gift|PopUp)|Options|CartIcon|Bag\.ID/i, 2],
];
/** Nobody presses the same thing for ever. */
const weightOf = ({ name }: Control, recent: string[]) =>
  (interest.find(([pattern]) => pattern.test(name))?.[1] ?? 0.3) /
  (1 + 9 * recent.filter((one) => one === name).length);

const sends = /LoginButton|PlaceOrder|OrderWith|continue|save|apply|use this|send/i;

function choose({ chance, recent }: World, controls: Control[]) {
  let left = chance() * controls.reduce((sum, one) => sum + weightOf(one, recent), 0);
  const chosen = controls.find((one) => {
    left -= weightOf(one, recent);
    return left < 0;
  });
  if (chosen) recent.push(chosen.name);
  if (recent.length > 6) recent.shift();
  return chosen;
}

/** Something goes wrong with a call that is still to come. */
const faults = [
  { drop: true },
  { loseAnswer: true },
  { status: 500, body: {} },
  { status: 400, body: {} },
  { expiredToken: true },
  { delay: 3000 },
];
const routes = [
  '*',
  'POST *',
  'GET */carts/*',
  'POST *entries*',
  'POST *oauth/token*',
  '*rder*',
  '*payment*',
  'P* */carts/*',
];

type Step = { story: string; mayOrder?: boolean; run: (app: App) => Promise<unknown> };

type World = {
  chance: Chance;
  visitor: Visitor;
  control: (call: object) => Promise<unknown>;
  /** What was pressed last. */
  recent: string[];
};

const press = (app: App, { element }: Control) => app.fireEvent.press(element);

function pressSomething(world: World, { buttons }: View): Step | undefined {
  const { chance } = world;
  const button = choose(world, buttons);
  if (!button) return undefined;
  const isTwice = chance() < 0.2;
  return {
    story: `presses ${button.name}${isTwice ? ' twice' : ''}`,
    mayOrder: ordering.test(button.name) || /continue/i.test(button.name),
    async run(app) {
      await press(app, button);
      if (isTwice && button.element.parent) await press(app, button);
    },
  };
}

function fillIn({ chance, visitor }: World, { buttons, fields }: View): Step {
  const isCareless = chance() < 0.1;
  const button = buttons.find(({ name }) => sends.test(name));
  return {
    story: `fills in ${fields.map(({ name }) => name).join(', ')}${isCareless ? ' carelessly' : ''}, presses ${button?.name}`,
    mayOrder: true,
    async run(app) {
      for (const { name, element } of fields) {
        const text = entries.find(([pattern]) => pattern.test(name))?.[1](visitor) ?? 'jeans';
        await app.fireEvent.changeText(element, isCareless ? 'x' : text);
        await app.fireEvent(element, 'blur');
      }
      if (button) await press(app, button);
    },
  };
}

const cancelled = () => new Error('Transaction Cancelled');

/** What the shopper does in the wallet's sheet, in the forms of the payment provider and at his bank, from now on. */
function makeUpHisMind({ chance }: World, { stage }: App) {
  const isWilling = chance() < 0.7;
  const answer = pick(chance, ['Authorised', 'Authorised', 'Authorised', 'Refused', 'Cancelled']);
  stage.on('payments', 'show', isWilling ? 'authorise' : new Error('AbortError'));
  stage.on('cards', 'handleComponent', (_environment: string, { type = 'scheme' }: { type?: string }) =>
    isWilling ? { type, issuer: '1101', encryptedCardNumber: 'a card', storePaymentMethod: false } : cancelled(),
  );
  stage.on('cards', 'handleAction', (_environment: string, { type, url }: { type: string; url?: string }) => {
    if (!isWilling) return cancelled();
    if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
    if (type === 'threeDS2Challenge') return { 'threeds2.challengeResult': 'staged-challenge' };
    const name = new URL(url ?? '').searchParams.get('MD') ?? '';
    return { redirectResult: `${name}.${answer}`, PaRes: `${name}.${answer}`, MD: name };
  });
  return answer;
}

export function nextStep(world: World, app: App): Step {
  const { chance, control } = world;
  const view = look(app);
  const emit =
    (kind: string, event: string, ...values: unknown[]) =>
    () =>
      app.act(async () => {
        for (const value of values) app.stage.emit(kind, event, value);
      });
  const luck = chance();
  const answer = makeUpHisMind(world, app);
  // India's bank is asked by a form that sends itself.
  const [, bank] = /name="MD" value="([^"]+)"/.exec(view.page ?? '') ?? [];
  const [, back] = /name="TermUrl" value="([^"]+)"/.exec(view.page ?? '') ?? [];
  if (bank && back && luck < 0.7)
    return {
      story: `says "${answer}" at his bank`,
      run: emit('webview', 'navigate', `${back}?redirectResult=${bank}.${answer}&type=complete`),
    };
  if (luck < 0.07) {
    const script = { route: pick(chance, routes), ...pick(chance, faults), times: pick(chance, [1, 1, 2, 4]) };
    return { story: `meets ${JSON.stringify(script)}`, run: () => control({ next: script }) };
  }
  if (luck < 0.11) {
    const url = `vell://app/${pick(chance, links)}`;
    return { story: `follows ${url}`, run: emit('links', 'url', { url }) };
  }
  if (luck < 0.13)
    return { story: 'leaves the app and comes back', run: emit('device', 'appState', 'background', 'active') };
  if (view.fields.length > 0 && luck < 0.4) return fillIn(world, view);
  return pressSomething(world, view) ?? { story: 'waits', run: () => pause(100) };
}
