import { type App, pause } from './phone';
import { type Control, readScreen, type View } from './view';

export const cardNumber = '4111111111111111';
const giftCardPin = '1234';

/** Returns a random number generator for numbers from 0 to 1. The same seed always gives the same numbers. */
export function createRandomGenerator(seed: number) {
  let state = seed * 7919 + 1;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}
type Chance = () => number;
const pickRandom = <Item>(chance: Chance, items: readonly Item[]) => items[Math.floor(chance() * items.length)] as Item;

export type Visitor = { username: string; password: string };
const createVisitor = (name: string): Visitor => ({ username: `${name}@example.com`, password: 'Cotton-2026' });
/** A member for each edition. */
export const visitors = {
  vka_local: createVisitor('sam'),
  vke_local: createVisitor('ella'),
  merak_local: createVisitor('asha'),
};

/** Another member, who sometimes signs in on the same phone. */
const otherMember = createVisitor('nina');

const linkPaths = ['cart', 'cart', 'orderHistory', 'profile', 'favorites', 'login', 'applyPromo/SAVE10', 'gift-card'];

type Goal = { wantedButtons: RegExp; link?: string };
const orderButtonPattern = /OrderCheckOut|PlaceOrder|OrderWith|BuyWith|ApplePay|GooglePay/i;
/** Buttons that agree to a payment. Only the amounts on the screen at that moment may be charged. */
const agreeButtonPattern = /PlaceOrder|OrderWith|BuyWith|ApplePay|GooglePay/i;
const orderGoal = {
  wantedButtons:
    /OrderCheckOut|LogInCTA|LoginButton|PlaceOrder|(Payment|Shipping)Container|PaymentDetails\.(?!Minus)|continue|use this|\bsave\b|yes \[(?!Review)|pay again|\.State\.|done/i,
  link: 'cart',
};
const shopGoal = { wantedButtons: /AddToBag|SizeSelection|(Waist|Length)Options/i, link: 'shop/product/101660008' };
/** What a shopper may want to do. Buttons that match `wantedButtons` are pressed more often. */
const goals: Goal[] = [
  orderGoal,
  orderGoal,
  orderGoal,
  shopGoal,
  { wantedButtons: /promo|SAVE10|apply/i },
  { wantedButtons: /quantity|REMOVE/i },
  { wantedButtons: /favou?rite/i },
  { wantedButtons: /favou?rite|add to bag/i, link: 'favorites' },
  { wantedButtons: /shipping|address|delivery/i },
  { wantedButtons: /gift card/i },
  { wantedButtons: /log ?out|sign out|yes|confirm/i, link: 'appsettings' },
  { wantedButtons: /LoginButton/i, link: 'login' },
];

/** The text that the shopper types, by the name of the field. A careless shopper types "x" instead. */
const fieldTexts: [name: RegExp, text: (visitor: Visitor) => string][] = [
  [/password/i, ({ password }) => password],
  [/e-?mail|username/i, ({ username }) => username],
  [/cvv|security code|cvnumber/i, () => '123'],
  [/gift card number/i, () => '600649000000000000500'],
  [/\bpin\b(?! code)/i, () => giftCardPin],
  [/card number/i, () => cardNumber],
  [/expir|mm\/yy/i, () => '09/99'],
  [/promo/i, () => 'SAVE10'],
  [/pin code/i, () => '560001'],
  [/zip|postal|postcode/i, () => '78701'],
  [/phone|mobile/i, () => '9155550100'],
  [/first name/i, () => 'Sam'],
  [/last name|surname/i, () => 'Rivera'],
  [/name/i, () => 'Sam Rivera'],
  [/city|town/i, () => 'Austin'],
  [/address|street/i, () => '12 Juniper Road'],
];

/** The relative chance that a button is pressed: high if it leads to an order, and 0 if it leaves the shop. */
const buttonWeights: [name: RegExp, weight: number][] = [
  [/development menu|delete|country|language/i, 0],
  [/UsePaymentOption/i, 40],
  [/Selected|Card 0000|CONTINUE \[NetworkError/, 1],
  [orderButtonPattern, 20],
  [/AddToBag|LogInCTA/, 20],
  [/LoginButton|log in|continue|use this|save|set preferences|apply\b/i, 8],
  [/pay again|\.State\.|done/i, 8],
  [/minus|go back|close|cancel|not now|Summary/i, 0.5],
  [/PaymentContainer|PaymentDetails|Confirm|NetworkError/i, 10],
  [/\[(Cart|Checkout|Shipping|Delivery|Gift|PopUp)|Options|CartIcon|Bag\.ID/i, 2],
];
const getButtonWeight = ({ name }: Control, { goal }: World) =>
  (buttonWeights.find(([pattern]) => pattern.test(name))?.[1] ?? 0.3) * (goal.wantedButtons.test(name) ? 8 : 1);

const submitButtonPattern = /LoginButton|PlaceOrder|OrderWith|continue|save|apply|use this|send/i;

function chooseControl(world: World, controls: Control[]) {
  const { chance, recent } = world;
  const screenKey = controls.map(({ name }) => name).join();
  /**
   * Returns how often the shopper has pressed this button on the same screen. Each press makes the next one less
   * likely, because the button may have no effect.
   */
  const countRecentPresses = ({ name }: Control) => recent.filter((press) => press === name + screenKey).length;
  const weights = controls.map((control) => getButtonWeight(control, world) / (1 + 9 * countRecentPresses(control)));
  let left = chance() * weights.reduce((sum, weight) => sum + weight, 0);
  const chosenControl = controls.find((_one, at) => {
    left -= weights[at] ?? 0;
    return left < 0;
  });
  if (chosenControl) recent.push(chosenControl.name + screenKey);
  if (recent.length > 9) recent.shift();
  return chosenControl;
}

/** The token expires, and its renewal is refused. After both faults, the member has to sign in again. */
const sessionEndFaults = [
  { route: '*', expiredToken: true },
  { route: 'POST *oauth/token*', status: 400, body: { error: 'invalid_grant' } },
];
const hotelLoginPage = '<!doctype html><html><body>Welcome to our hotel! Please log in.</body></html>';
/** Faults that can happen to one of the next requests. */
const requestFaults = [
  { status: 200, body: hotelLoginPage },
  { status: 502, body: '<html><body>Bad gateway</body></html>' },
  { status: 503, body: {} },
  // These two answers are only for requests that read data. After such an answer to a change, the outcome of the change
  // would be unknown.
  { route: 'GET *', status: 200, body: null },
  { route: 'GET *', status: 200, body: {} },
  { drop: true },
  { loseAnswer: true },
  { status: 500, body: {} },
  { status: 400, body: {} },
  { expiredToken: true },
  { delay: 3000 },
];
const faultyRoutes = [
  '*',
  'POST *',
  'GET */carts/*',
  'POST *entries*',
  'POST *oauth/token*',
  '*rder*',
  '*payment*',
  'P* */carts/*',
];

type Step = {
  story: string;
  /** The shopper agrees to pay what the screen shows. */
  agrees?: boolean;
  mayOrder?: boolean;
  /** The shop adds a product to the bag, but its answer is lost. */
  isAnswerLost?: boolean;
  run: (app: App) => Promise<unknown>;
  /** What the shopper does after the phone has closed the app. Resolves to the link that opens it again, if any. */
  whileClosed?: () => Promise<string | undefined>;
};

type World = {
  chance: Chance;
  visitor: Visitor;
  control: (call: object) => Promise<{ books: Record<'charged' | 'ordered', { guid: string }[]> }>;
  /** The buttons pressed last, each with all the buttons that were on the screen. */
  recent: string[];
  goal: Goal;
  /** True once a fault was planned that may hit any later request. After that, no more lost answers are planned. */
  hasPlannedFault: boolean;
  /** True in the last part of the test: no new faults, and the shopper only wants to order. */
  isDetermined: boolean;
  /** The text on the screen when the shopper agreed to pay. */
  agreedText: string;
  /** Resolves to the text of a web page. */
  open: (url: string) => Promise<string>;
  /** Adds one more unit to the bag, as the member's other phone would. */
  addElsewhere: () => void;
};

export const createWorld = (
  world: Pick<World, 'chance' | 'visitor' | 'control' | 'open' | 'addElsewhere'>,
  hasFilledBag: boolean,
): World => ({
  ...world,
  recent: [],
  goal: hasFilledBag ? orderGoal : shopGoal,
  hasPlannedFault: false,
  isDetermined: false,
  agreedText: '',
});

export const wantOnlyToOrder = (world: World) => Object.assign(world, { isDetermined: true, goal: orderGoal });

const press = (app: App, { element }: Control) => app.fireEvent.press(element);
/** Presses a button twice, before the first press has changed the screen. */
const pressTwice = (app: App, button: Control) =>
  app.act(async () => {
    await Promise.all([press(app, button), press(app, button)]);
  });

const payAgainButtonPattern = /pay again/i;
/** The popup says: "If your bank shows it, don't pay again." So this shopper checks the bank first. */
async function payAgainOnlyIfUnpaid({ control }: World, app: App, button: Control) {
  const back = readScreen(app).buttons.find(({ name }) => /go back to it/i.test(name));
  if (!back || !payAgainButtonPattern.test(button.name)) return button;
  const { charged, ordered } = (await control({})).books;
  return charged.every(({ guid }) => ordered.some((order) => order.guid === guid)) ? button : back;
}

function createPressStep(world: World, { buttons }: View): Step | undefined {
  const { chance } = world;
  const wantedButtons = buttons.filter(({ name }) => world.goal.wantedButtons.test(name));
  const button = chooseControl(world, wantedButtons.length > 0 && chance() < 0.7 ? wantedButtons : buttons);
  if (!button) return undefined;
  if (
    !world.hasPlannedFault &&
    !world.isDetermined &&
    /AddToBag|AddFavoriteItemToBag/.test(button.name) &&
    chance() < 0.5
  ) {
    world.hasPlannedFault = true;
    return {
      story: `presses ${button.name}, and the answer gets lost`,
      isAnswerLost: true,
      async run(app) {
        await world.control({ next: { route: 'POST *entries*', loseAnswer: true } });
        await press(app, button);
      },
    };
  }
  const isTwice = chance() < (orderButtonPattern.test(button.name) ? 0.5 : 0.2);
  const step = {
    story: `presses ${button.name}${isTwice ? ' twice' : ''}${payAgainButtonPattern.test(button.name) ? ', unless the bank shows the last payment' : ''}`,
    agrees: agreeButtonPattern.test(button.name),
    mayOrder: orderButtonPattern.test(button.name) || /continue/i.test(button.name),
  };
  if (isTwice || chance() > 0.1)
    return {
      ...step,
      run: async (app) => (isTwice ? pressTwice : press)(app, await payAgainOnlyIfUnpaid(world, app, button)),
    };
  return {
    ...step,
    story: `${step.story}, and then at once any other button`,
    mayOrder: true,
    async run(app) {
      await press(app, await payAgainOnlyIfUnpaid(world, app, button));
      await app.act(() => pause(chance() * 30));
      const { buttons: newButtons, text } = readScreen(app);
      const next = pickRandom(
        chance,
        newButtons.filter((candidate) => getButtonWeight(candidate, world) > 0),
      );
      if (next && agreeButtonPattern.test(next.name)) world.agreedText = text;
      if (next) await press(app, await payAgainOnlyIfUnpaid(world, app, next));
    },
  };
}

function createFormStep({ chance, isDetermined, visitor: regular }: World, { buttons, fields }: View): Step {
  const isCareless = !isDetermined && chance() < 0.1;
  const visitor = !isDetermined && chance() < 0.2 ? otherMember : regular;
  const button = buttons.find(({ name }) => submitButtonPattern.test(name));
  return {
    story: `fills in ${fields.map(({ name }) => name).join(', ')}${isCareless ? ' carelessly' : ''}, presses ${button?.name}`,
    mayOrder: true,
    async run(app) {
      for (const { name, element } of fields) {
        const text = fieldTexts.find(([pattern]) => pattern.test(name))?.[1](visitor) ?? 'jeans';
        await app.fireEvent.changeText(element, isCareless ? 'x' : text);
        await app.fireEvent(element, 'blur');
      }
      if (button) await press(app, button);
    },
  };
}

const createCancelError = () => new Error('Transaction Cancelled');

const encryptedCardFields = {
  encryptedExpiryMonth: 'a month',
  encryptedExpiryYear: 'a year',
  encryptedSecurityCode: 'a code',
};

/** Decides what the shopper will do from now on in wallet sheets, in the payment provider's forms and at the bank. */
function decideAboutPayment({ chance, isDetermined }: World, { stage }: App) {
  const isWilling = isDetermined || chance() < 0.7;
  const answer = isDetermined ? 'Authorised' : pickRandom(chance, ['Authorised', 'Authorised', 'Refused', 'Cancelled']);
  stage.scriptAnswer('payments', 'show', isWilling ? 'authorise' : new Error('AbortError'));
  stage.scriptAnswer('cards', 'handleComponent', (_environment: string, { type = 'scheme' }: { type?: string }) =>
    isWilling
      ? { type, issuer: '1101', encryptedCardNumber: 'a card', ...encryptedCardFields, storePaymentMethod: false }
      : createCancelError(),
  );
  stage.scriptAnswer('cards', 'handleAction', (_environment: string, { type, url }: { type: string; url?: string }) => {
    if (!isWilling) return createCancelError();
    if (type === 'threeDS2Fingerprint') return { 'threeds2.fingerprint': 'staged-fingerprint' };
    if (type === 'threeDS2Challenge') return { 'threeds2.challengeResult': 'staged-challenge' };
    const name = new URL(url ?? '').searchParams.get('MD') ?? '';
    return { redirectResult: `${name}.${answer}`, PaRes: `${name}.${answer}`, MD: name };
  });
}

/**
 * Returns the address of the page on which the shopper has to agree to a payment. If a form opens the bank's page by
 * submitting itself, returns the address to which the form is sent.
 */
function getPaymentPage({ page = '' }: View) {
  const [, action, name] = /action="([^"]+)".*name="MD" value="([^"]+)"/s.exec(page) ?? [];
  if (action) return `${action}?MD=${name}`;
  return /[?&](MD|token)=/.test(page) ? page : undefined;
}

const fetchPageLinks = async ({ open }: World, page: string) =>
  [...(await open(page)).matchAll(/<a id="\w+" href="([^"]+)"/g)].map(([, href = '']) => href.replaceAll('&#38;', '&'));

function createPaymentPageStep(world: World, url: string): Step {
  const luck = world.isDetermined ? 0 : world.chance();
  async function answer() {
    const answers = await fetchPageLinks(world, url);
    // The first link agrees to the payment.
    const href = luck < 0.6 ? answers[0] : answers[Math.floor(luck * answers.length)];
    // This link goes to the bank first. The bank's page then has the link back to the shop.
    return href?.includes('/bank?') ? (await fetchPageLinks(world, href))[0] : href;
  }
  const story = `is at ${new URL(url).pathname} (${luck.toFixed(2)})`;
  if (!world.isDetermined && world.chance() < 0.2) {
    const usesLink = world.chance() < 0.5;
    return {
      story: `${story} when the phone ends the app, and comes back by ${usesLink ? 'its link' : 'hand'}`,
      run: async () => {},
      whileClosed: () => answer().then((link) => (usesLink ? link : undefined)),
    };
  }
  return {
    story,
    async run(app) {
      const back = await answer();
      if (back) await app.act(async () => app.stage.emit('webview', 'navigate', back));
    },
  };
}

export function chooseNextStep(world: World, app: App): Step {
  const { addElsewhere, chance, control } = world;
  const view = readScreen(app);
  const emit =
    (kind: string, event: string, ...values: unknown[]) =>
    () =>
      app.act(async () => {
        for (const value of values) app.stage.emit(kind, event, value);
      });
  const luck = world.isDetermined ? 0.15 + chance() * 0.8 : chance();
  decideAboutPayment(world, app);
  const payPage = getPaymentPage(view);
  if (payPage && luck < 0.7) return createPaymentPageStep(world, payPage);
  if (luck < 0.06) world.hasPlannedFault = true;
  if (luck < 0.01) return { story: 'is signed out by the shop', run: () => control({ next: sessionEndFaults }) };
  if (luck < 0.06) {
    const script = {
      route: pickRandom(chance, faultyRoutes),
      ...pickRandom(chance, requestFaults),
      times: pickRandom(chance, [1, 1, 2, 4]),
    };
    return { story: `meets ${JSON.stringify(script)}`, run: () => control({ next: script }) };
  }
  if (luck > 0.975 && luck < 0.98) return { story: 'adds something on another phone', run: async () => addElsewhere() };
  if (luck > 0.97 && luck < 0.975) {
    const repeats = chance() < 0.5;
    return {
      story: `has a phone that ${repeats ? '' : 'no longer '}repeats`,
      run: async () => app.repeatRequests(repeats),
    };
  }
  const follow = (link: string) => {
    const url = `vell://app/${link}`;
    return { story: `follows ${url}`, run: emit('links', 'url', { url }) };
  };
  if (world.isDetermined) {
    // The bag and the checkout ask the shopper to remove products that are sold out.
    const remove = view.buttons.find(({ name }) => /RemoveProductButton/.test(name));
    if (remove && /please remove/i.test(view.text))
      return { story: `presses ${remove.name}, as something is sold out`, run: (app) => press(app, remove) };
    if (/cannot be reserved/i.test(view.text)) return follow('cart');
    // One of the saved cards is always refused, so the shopper chooses another payment method.
    const other = view.buttons.find(({ name }) => /use another payment/i.test(name));
    if (other && /problem with the payment/i.test(view.text))
      return { story: `presses ${other.name}, as the card was refused`, run: (app) => press(app, other) };
  }
  if (luck < 0.08) return follow(pickRandom(chance, linkPaths));
  if (luck < 0.13) {
    world.goal = pickRandom(chance, goals);
    if (world.goal.link) return follow(world.goal.link);
  }
  if (luck > 0.98) {
    const comeBack = emit('device', 'appState', 'background', 'active');
    if (luck < 0.99) return { story: 'leaves the app and comes back', run: comeBack };
    return {
      story: 'comes back hours later',
      async run() {
        await control({ advance: 4 * 3_600_000 });
        await comeBack();
      },
    };
  }
  if (view.fields.length > 0 && luck < 0.5) return createFormStep(world, view);
  const isLost = !view.buttons.some(({ name }) => world.goal.wantedButtons.test(name));
  // If no button on this screen fits the shopper's goal, the next goal is to find a product, and after that to order
  // it.
  if (luck < 0.6 ? isLost : luck > 0.8 && world.goal === shopGoal) {
    const next = isLost ? shopGoal : orderGoal;
    world.goal = next;
    return follow(next.link);
  }
  return createPressStep(world, view) ?? { story: 'waits', run: () => pause(100) };
}
