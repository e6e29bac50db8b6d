import { fillRuntime } from '@/core/runtime';
import { User } from '@/core/user';
import { trKeys } from '@/i18n';
import type { PaymentMethodsReply } from '@/records/europe';
import { vkeDataSource } from '..';
import { keepCartInMemory } from '../cartTesting';
import { withBackEnd } from '../testing';
import { readPaymentMethods } from './adyen';

const { log, next } = withBackEnd('vke_local');
keepCartInMemory();

const member = { username: 'ella@example.com', password: 'Cotton-2026' };
const signIn = async () => {
  await vkeDataSource.auth.login(member);
  const user = await vkeDataSource.user.fetchUser();
  User.setUser(user);
  return user;
};

test('Europe’s back end answers the requests of a member’s screens', async () => {
  await signIn();
  const { adyen, benefits, loyalty, member: details, misc, onboarding, profile, user } = vkeDataSource;
  const { totalPoints } = await loyalty.fetchLoyaltyCoupons();
  for (const idType of ['email', 'crm_id', 'hybrisId', ''])
    expect(await details.fetchMemberDetailsApiFactory({ idType })).toMatchObject({ totalPoints });
  await misc.member({ birthday: '1990-05-11' });
  const { questions } = await misc.optionalFetchQuiz();
  await onboarding.optionalUpdateQuiz(questions.map(({ id }) => ({ id, answers: [{ id: `${id}-1` }] })));
  expect(await misc.optionalFetchQuiz()).toMatchObject({ unanswered_count: 0 });
  expect(await benefits.fetchBenefits()).toHaveProperty('benefits');
  expect(await loyalty.FetchGoldLoopVoucherList()).not.toHaveLength(0);
  const enter = (balance = totalPoints) => user.raffleEntrySweepstakes({ benefitName: 'shirt', answer: 'Y', balance });
  await next({ route: 'POST *entries', loseAnswer: true, times: 2 });
  // The answer is lost. But the member has 50 coins less than the balance before the entry, so the app knows that the
  // entry was paid.
  expect(await enter(totalPoints + 50)).toEqual([{ shirt: 'SUCCESS' }]);
  await expect(enter()).rejects.toMatchObject({ errorType: 'NetworkError' });
  // A member who already has an entry gets no second one.
  expect(await enter()).toEqual([{ shirt: 'NOT_ASSIGNED' }]);
  expect(await vkeDataSource.recommendationHomepage.fetchHomepageRecommendations()).toMatchObject({
    recommendedProducts: expect.arrayContaining([expect.objectContaining({ id: expect.any(String) })]),
  });

  const codes = await profile.postQRCodeApiFactory({ mode: 'EAN8', value: [User.getLoyaltyId()] });
  expect(codes.response[User.getLoyaltyId()]).toMatch(/^iVBORw0KGgo/);

  const { payments } = await adyen.fetchAdyenPaymentDetails();
  await user.removePaymentInfo({ paymentDetailsId: payments[1]?.id ?? '' });
  expect((await user.fetchPaymentInfos()).payments).toEqual(payments.slice(0, 1));
});

const account = {
  username: 'Jana@Example.com',
  newPassword: 'Cotton-2026',
  firstName: 'Jana',
  lastName: 'Nováková',
  birthday: '05/11/1990',
  gender: trKeys.Form.FEMALE,
  loyaltyRequired: true,
  country: { isoCode: 'CZ', zoneIdentifier: 'CZE' },
  language: { isoCode: 'cs', name: 'Czech' },
};

test.each<[string, string, () => Promise<unknown>]>([
  ['a reservation', 'POST *oms/reservation', () => vkeDataSource.cart.reserveItems({ cart: {} })],
  [
    'a coin voucher',
    'POST *voucher/apply',
    () => vkeDataSource.loyalty.updateLoyaltyVoucherForCart({ cartId: '1', action: 'apply', voucherCode: '1' }),
  ],
])('%s with an expired token fails without a renewal', async (_, route, run) => {
  await signIn();
  const { length } = await log('oauth/token');
  await next({ route, expiredToken: true });
  await expect(run()).rejects.toMatchObject({ errorType: 'InvalidHybrisTokenRemote' });
  expect(await log('oauth/token')).toHaveLength(length);
});

test('Europe’s edition sends no language when it places a PayPal order', async () => {
  await signIn();
  await vkeDataSource.paypal.placePaypalOrder({ token: 'T' }).catch(() => {});
  const [{ query } = {}] = await log('paypal/place-order');
  expect(query).toContain('isAppOrder=true');
  expect(query).not.toContain('lang=');
});

test('a Czech account stores its language, because the back ends treat Czech as English', async () => {
  fillRuntime({ renewDeepLinking: () => {}, refreshBottomTabs: () => {}, onResume: async () => undefined });
  expect(await vkeDataSource.auth.register(account)).toMatchObject({ language: { isocode: 'cs' } });
  const [{ body, query } = {}] = await log('/vellCZSite/users');
  expect(query).toContain('loyaltySystem=goldloop');
  expect(body).toMatchObject({
    uid: 'jana@example.com',
    dob: '1990-11-05T00:00:00+00:00',
    gender: 'FEMALE',
    language: 'cs_CZ',
    country: { isocode: 'CZ' },
  });
  expect((await log('/users/')).find(({ method }) => method === 'PATCH')?.body).toMatchObject({
    language: { isocode: 'cs', nativeName: 'Čeština' },
  });
});

test('if the registration is answered with a 503, a sign-in shows whether the account was created', async () => {
  const overload = { route: 'POST */users', status: 503 };
  await next(overload);
  const existingAccount = { ...account, username: member.username, birthday: '', gender: '' };
  expect(await vkeDataSource.auth.register(existingAccount)).toMatchObject({ uid: member.username });

  // If the answer to the sign-in lacks the customer's id, it comes from the member record.
  const { customerId, ...token } = await vkeDataSource.auth.login(member);
  const signInWithoutId = { route: 'POST *oauth/token', body: token };
  await next([overload, signInWithoutId]);
  expect(await vkeDataSource.auth.register(existingAccount)).toMatchObject({ customerId });
  await next([overload, signInWithoutId, { route: 'GET */users/current', status: 500 }]);
  expect(await vkeDataSource.auth.register(existingAccount)).toMatchObject({ uid: member.username });
});

test.each([
  { body: { access_token: 'a', CrmId: '7' } },
  { status: 400, body: { error_description: 'Bad credentials' } },
])('after a 503, the registration fails if the sign-in is answered with %j', async (refusal) => {
  await next({ route: 'POST */users', status: 503 });
  await next({ route: 'POST *oauth/token', ...refusal });
  await expect(vkeDataSource.auth.register(account)).rejects.toMatchObject({ responseStatus: 503 });
});

test('the payment provider’s methods become one list for its forms and one for the shopper', () => {
  const reply: PaymentMethodsReply = {
    paymentMethods: [
      { type: 'adyen_cc', name: 'Credit Card' },
      { type: 'klarna', name: 'Klarna' },
      { type: 'eps', name: 'EPS' },
    ],
    groups: [{ name: 'Credit Card', types: ['visa', 'mc', 'visa_dankort'] }],
    idealpayissuerList: { type: 'ideal', name: 'iDEAL' },
  };
  const { paymentMethods, paymentTypes } = readPaymentMethods(reply);
  expect(paymentMethods?.map(({ type }) => type)).toEqual(['ideal', 'scheme', 'eps']);
  expect(paymentTypes).toEqual(['eps', 'klarna', 'scheme', 'visa', 'mc']);
});
