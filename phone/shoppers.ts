import { signIns } from '../backend/members/seeds.ts';
import { findInStock } from '../backend/testing.ts';
import { editions } from '../scripts/editions.ts';
import type { SimulatedPhone } from './phone.ts';

type Shopper = {
  /** Opens the sign-in from the first screen of a new phone. */
  openSignIn: (phone: SimulatedPhone) => Promise<unknown>;
  member: { uid: string; password: string };
  pay: (phone: SimulatedPhone) => Promise<unknown>;
};

async function choosePaymentMethod(phone: SimulatedPhone, line: string) {
  await phone.press('Checkout.PaymentContainer.ID');
  await phone.press(line);
  await phone.press('PaymentDetails.UsePaymentOptionButton.ID');
}

const newCard = { CardNumber: '4111111111111111', Expiration: '0999', CVNumber: '123', CardHolderName: 'Sam Rivera' };

async function enterCard(phone: SimulatedPhone) {
  for (const [name, text] of Object.entries(newCard)) await phone.fill(`SelfCheckoutCCForm.${name}.ID`, text);
  await phone.press('SelfCheckoutCCForm.Submit.ID');
}

/** The member and the payment method for each edition. */
const shoppers: Record<string, Shopper> = {
  [editions.Americas]: {
    member: signIns.regular,
    openSignIn: (phone) => phone.press('Profile'),
    async pay(phone) {
      await choosePaymentMethod(phone, 'Credit or Debit Card');
      await enterCard(phone);
      await phone.press('place order');
    },
  },
  [editions.Europe]: {
    member: signIns.european,
    openSignIn: (phone) => phone.press('log in'),
    async pay(phone) {
      await choosePaymentMethod(phone, 'Credit or Debit Card 1111');
      await phone.press('place order');
      await phone.fill('cvv', '123');
      await phone.press('continue');
    },
  },
  [editions.India]: {
    member: signIns.indian,
    async openSignIn(phone) {
      if (phone.system === 'android') await phone.press('confirm');
      await phone.press('log in');
    },
    async pay(phone) {
      await choosePaymentMethod(phone, 'Cash on Delivery');
      await phone.press('place order');
    },
  },
};

/** Pages that a link opens in every edition, each with a text that it must show. */
const linkedPages: [path: string, text: string][] = [
  ['/orderHistory', 'order history'],
  ['/contactUs', 'contact us'],
  ['/favorites', 'favo'],
  ['/shop/products/men_jeans', 'jeans ('],
  ['/discover', 'discover feed'],
  ['/profile', 'settings'],
];

export async function signIn(phone: SimulatedPhone, env: string) {
  const { member, openSignIn: openLoginScreen } = shoppers[env] as Shopper;
  await openLoginScreen(phone);
  await phone.fill('LoginScreen.EmailInput.ID', member.uid);
  await phone.fill('LoginScreen.PasswordInput.ID', member.password);
  await phone.press('LoginScreen.LoginButton.ID');
  await phone.waitForText('discover');
}

/** Signs in, orders a shirt, and opens some other pages. */
export async function orderAndBrowse(phone: SimulatedPhone, env: string) {
  const shirtPath = `/shop/product/${findInStock('shirt')}`;
  await signIn(phone, env);
  await phone.openLink(shirtPath);
  await phone.press('ProductDisplay.AddToBagButton.ID');
  await phone.openLink('/cart');
  await phone.press('Cart.OrderCheckOut.ID');
  await shoppers[env]?.pay(phone);
  // After an order, the app asks whether the shopper likes it, and then whether they want to give feedback.
  await phone.press('no');
  await phone.press('no');
  await phone.waitForText('order');

  for (const [path, text] of linkedPages) {
    await phone.openLink(path);
    await phone.waitForText(text);
  }
  await phone.openLink('/contactUs');
  await phone.waitForText('contact us');
  await phone.ask('goBack');
  await phone.waitForText('discover feed');
  await phone.openLink(shirtPath);
  await phone.waitForText('add to bag');
  await phone.ask('goBack');
  await phone.waitForText('search products');
}
