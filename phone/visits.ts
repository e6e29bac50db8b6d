import { signIns } from '../backend/members/seeds.ts';
import { inStock } from '../backend/testing.ts';
import { editions } from '../scripts/editions.ts';
import type { SimulatedPhone } from './phone.ts';

type Visit = {
  /** Opens the sign-in from the first screen of a new phone. */
  begin: (phone: SimulatedPhone) => Promise<unknown>;
  who: { uid: string; password: string };
  pay: (phone: SimulatedPhone) => Promise<unknown>;
};

async function choose(phone: SimulatedPhone, line: string) {
  await phone.press('Checkout.PaymentContainer.ID');
  await phone.press(line);
  await phone.press('PaymentDetails.UsePaymentOptionButton.ID');
}

const newCard = { CardNumber: '4111111111111111', Expiration: '0931', CVNumber: '123', CardHolderName: 'Sam Rivera' };

async function enterCard(phone: SimulatedPhone) {
  for (const [name, text] of Object.entries(newCard)) await phone.fill(`SelfCheckoutCCForm.${name}.ID`, text);
  await phone.press('SelfCheckoutCCForm.Submit.ID');
}

/** The member and the payment method for each edition. */
const visits: Record<string, Visit> = {
  [editions.Americas]: {
    who: signIns.regular,
    begin: (phone) => phone.press('Profile'),
    async pay(phone) {
      await choose(phone, 'Credit or Debit Card');
      await enterCard(phone);
      await phone.press('place order');
    },
  },
  [editions.Europe]: {
    who: signIns.european,
    begin: (phone) => phone.press('log in'),
    async pay(phone) {
      await choose(phone, 'Credit or Debit Card 1111');
      await phone.press('place order');
      await phone.fill('cvv', '123');
      await phone.press('continue');
    },
  },
  [editions.Asia]: {
    who: signIns.indian,
    async begin(phone) {
      if (phone.system === 'android') await phone.press('confirm');
      await phone.press('log in');
    },
    async pay(phone) {
      await choose(phone, 'Cash on Delivery');
      await phone.press('place order');
    },
  },
};

/** Pages that a link opens in every edition, each with a text that it must show. */
const pages: [path: string, text: string][] = [
  ['/orderHistory', 'order history'],
  ['/contactUs', 'contact us'],
  ['/favorites', 'favo'],
  ['/shop/products/men_jeans', 'jeans ('],
  ['/discover', 'discover feed'],
  ['/profile', 'settings'],
];

export async function signIn(phone: SimulatedPhone, env: string) {
  const { who, begin } = visits[env] as Visit;
  await begin(phone);
  await phone.fill('LoginScreen.EmailInput.ID', who.uid);
  await phone.fill('LoginScreen.PasswordInput.ID', who.password);
  await phone.press('LoginScreen.LoginButton.ID');
  await phone.see('discover');
}

/** Signs in, orders a shirt, and opens some other pages. */
export async function visit(phone: SimulatedPhone, env: string) {
  await signIn(phone, env);
  await phone.follow(`/shop/product/${inStock('shirt')}`);
  await phone.press('ProductDisplay.AddToBagButton.ID');
  await phone.follow('/cart');
  await phone.press('Cart.OrderCheckOut.ID');
  await visits[env]?.pay(phone);
  // After an order, the app asks whether the shopper likes it.
  await phone.press('no');
  await phone.press('no');
  await phone.see('order');

  for (const [path, text] of pages) {
    await phone.follow(path);
    await phone.see(text);
  }
}
