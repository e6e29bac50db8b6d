import { randomUUID } from 'node:crypto';
import type { DeliveryModeList, PickupPerson } from '../../src/records/cart.ts';
import { findVoucher, isAdvertised, isUsedUp, offers, promotionOf } from '../catalogue/offers.ts';
import { countryOf } from '../countries.ts';
import { type Call, type Handler, Reply, refusal } from '../http/call.ts';
import { isRecord, pickValues, requireFields, requireRecord } from '../http/fields.ts';
import { languageOf } from '../languages/languages.ts';
import { keepOneDefault } from '../members/account.ts';
import { parseAddress, requiredAddressFields } from '../members/address.ts';
import { requireBearer, requireMember, requireToken } from '../members/session.ts';
import { requireStore } from '../stores/stores.ts';
import { cartNotFoundRefusal, mergeBags, requireBag } from './bags.ts';
import { availableDeliveryModes, setDeliveryAddress, setDeliveryMode, standardModeCode } from './delivery.ts';
import { entryRoutes } from './entries.ts';
import { calculateQuote, cartRecord } from './record.ts';

const readCart: Handler = (call) => cartRecord(requireBag(call), call.shop);

/** India's gateway reports a missing bag with status 200 and this `_type`. */
export const readCartInIndia: Handler = (call) => {
  const bag = call.shop.bags.findCurrent(requireToken(call), call.params.site);
  return bag ? cartRecord(bag, call.shop) : { _type: 'BasketNotFound' };
};

/**
 * Creates a bag, or returns the member's bag if there is one. `oldCartId` is the id of a guest's bag, whose content
 * moves into the member's bag.
 */
const createCart: Handler = (call) => {
  const session = requireToken(call);
  const { query, params, shop } = call;
  const site = params.site ?? '';
  const guestBagId = query.get('oldCartId');
  const memberBag = session.member && shop.bags.findCurrent(session, site);
  if (!guestBagId) return new Reply(201, cartRecord(memberBag ?? shop.bags.create(session, site), shop));

  requireMember(call);
  const guestBag = shop.bags.find(guestBagId);
  if (!guestBag || guestBag.member || guestBag.country !== countryOf(site)) {
    throw refusal('CartError', 'Cart is not anonymous or guest');
  }
  const memberBagId = query.get('toMergeCartGuid');
  if (memberBagId && memberBagId !== memberBag?.guid) throw cartNotFoundRefusal();
  const into = memberBag ?? shop.bags.create(session, site);
  mergeBags(guestBag, into, call);
  shop.bags.close(guestBag);
  return new Reply(201, cartRecord(into, shop));
};

const listVouchers: Handler = (call) => ({
  vouchers: requireBag(call).vouchers.map(({ voucher, title }) => ({
    code: voucher,
    voucherCode: voucher,
    name: title,
  })),
});

const addVoucher: Handler = (call) => {
  const bag = requireBag(call);
  const offer = findVoucher(call.query.get('voucherId') ?? '');
  const refuse = (message: string) => refusal('VoucherOperationError', message);
  if (!offer?.voucher || offer.coins || (offer.onlyFor && offer.onlyFor !== bag.member?.profile.uid)) {
    throw refuse('coupon.invalid.code.provided');
  }
  if (offer.hasExpired) throw refuse('coupon.not.active.expired');
  if (isUsedUp(offer, bag.member?.usedVouchers)) throw refuse('coupon.already.redeemed');
  const others = bag.vouchers.filter((voucher) => voucher !== offer);
  if (offer.kind === 'order' && others.some(({ kind, coins }) => kind === 'order' && !coins)) {
    throw refuse('coupon.not.applied.stacking');
  }
  // The bag keeps a voucher that no longer applies. If the shopper enters this voucher again, "not applied" explains
  // more than "already redeemed", so this check comes first.
  const appliedOffers = calculateQuote({ ...bag, vouchers: [...others, offer] }, call.shop).applied;
  if (!appliedOffers.some((applied) => applied.offer === offer)) throw refuse('coupon.not.applied.removed');
  if (others.length < bag.vouchers.length) throw refuse('coupon.already.redeemed');
  bag.vouchers.push(offer);
  return {};
};

const removeVoucher: Handler = (call) => {
  const { country, vouchers } = requireBag(call);
  const name = call.params.voucher ?? '';
  const offer = country === 'IN' ? vouchers.find(({ code }) => code === name) : findVoucher(name);
  if (!offer || !vouchers.includes(offer)) throw refusal('VoucherOperationError', 'coupon.invalid.code.provided');
  vouchers.splice(vouchers.indexOf(offer), 1);
  return {};
};

const listPromotions: Handler = (call) => {
  const { member } = requireToken(call);
  const country = countryOf(call.params.site);
  const usableOffers = offers.filter((offer) => isAdvertised(offer) && !isUsedUp(offer, member?.usedVouchers));
  return {
    promotions: usableOffers.map((offer) => ({
      ...promotionOf(offer, country, languageOf(call.query)),
      voucherCode: offer.voucher,
    })),
  };
};

const listDeliveryModes: Handler = (call): DeliveryModeList => {
  const bag = requireBag(call);
  const standard = calculateQuote({ ...bag, modeCode: standardModeCode }, call.shop).delivery;
  return { deliveryModes: availableDeliveryModes(bag, call.shop, standard) };
};

const chooseDeliveryMode: Handler = (call) => {
  const bag = requireBag(call);
  setDeliveryMode(bag, call.shop, call.query.get('deliveryModeId'));
  return {};
};

const chooseAddress: Handler = (call) => {
  const bag = requireBag(call);
  const addressId = call.query.get('addressId');
  const address = bag.member?.addresses.find(({ id }) => id === addressId);
  if (!address) throw refusal('CartAddressError', 'The address is not valid');
  setDeliveryAddress(bag, address);
  return {};
};

const addAddress: Handler = (call) => {
  const bag = requireBag(call);
  requireFields(call.body, requiredAddressFields);
  const address = { ...parseAddress(call.body, call.params.site), shippingAddress: true, id: randomUUID() };
  setDeliveryAddress(bag, address);
  if (address.visibleInAddressBook && bag.member) {
    const savedAddress = { defaultAddress: false, ...address };
    bag.member.addresses.push(savedAddress);
    keepOneDefault(bag.member.addresses, 'defaultAddress', savedAddress);
  }
  return address;
};

/** Sets a parcel shop or a store as the delivery address. */
export const addPickupPoint: Handler = (call) => {
  requireBearer(call);
  const bag = requireBag(call);
  requireFields(call.body, ['storeId', 'line1', 'town', 'postalCode']);
  setDeliveryAddress(bag, { ...parseAddress(call.body, call.params.site), cnC: true, id: randomUUID() });
  return bag.address;
};

const removeAddress: Handler = (call) => {
  setDeliveryAddress(requireBag(call), undefined);
  return {};
};

/**
 * E-gift cards are sent by e-mail. An order with only e-gift cards needs no delivery address, only these contact
 * details.
 */
const setContactDetails: Handler = (call) => {
  const bag = requireBag(call);
  requireFields(call.body, ['email']);
  setDeliveryAddress(bag, { ...parseAddress(call.body, call.params.site), id: bag.address?.id ?? randomUUID() });
  return bag.address;
};

const requirePickupOnly: Handler = (call) => {
  const bag = requireBag(call);
  if (bag.lines.some(({ storeId }) => !storeId)) throw refusal('CartError', 'Some entries are not picked up');
  return {};
};

function parsePickupPerson(value: unknown): PickupPerson | undefined {
  if (!isRecord(value)) return undefined;
  const fields = pickValues(value, ['firstName', 'lastName', 'email', 'phoneNumber'], ['smsConsent']);
  return { firstName: '', lastName: '', email: '', ...fields };
}

const setPickup: Handler = (call) => {
  const bag = requireBag(call);
  bag.pickup = {
    pickupPerson: parsePickupPerson(requireRecord(call.body, 'pickupPerson', ['firstName', 'lastName', 'email'])),
    alternativePickupPerson: parsePickupPerson(call.body.alternativePickupPerson),
    curbside: call.body.curbside === true,
  };
  return bag.pickup;
};

const wantsGiftWrap = ({ query }: Call): boolean => query.get('hasGiftWrap') === 'true';

const setGiftWrapAndMessage: Handler = (call) => {
  const bag = requireBag(call);
  bag.wrapped = wantsGiftWrap(call);
  bag.message = { fromName: '', toName: '', message: '', ...pickValues(call.body, ['fromName', 'toName', 'message']) };
  return {};
};

const setGiftWrapWithoutMessage: Handler = (call) => {
  const bag = requireBag(call);
  bag.wrapped = wantsGiftWrap(call);
  bag.message = undefined;
  return {};
};

const setEmail: Handler = (call) => {
  const bag = requireBag(call);
  const email = call.query.get('email');
  if (!email) throw refusal('ValidationError', 'The email is missing');
  bag.email = email;
  return { basket_id: bag.guid };
};

export const cartRoutes = {
  ...entryRoutes,
  'GET /users/:user/carts/:cart': readCart,
  'POST /users/:user/carts': createCart,
  'GET /users/:user/carts/:cart/vouchers': listVouchers,
  'POST /users/:user/carts/:cart/vouchers': addVoucher,
  'DELETE /users/:user/carts/:cart/vouchers/:voucher': removeVoucher,
  'GET /users/:user/promotions/promocarousel': listPromotions,
  'GET /users/:user/carts/:cart/deliverymodes': listDeliveryModes,
  'PUT /users/:user/carts/:cart/deliverymode': chooseDeliveryMode,
  'PUT /users/:user/carts/:cart/addresses/delivery': chooseAddress,
  'POST /users/:user/carts/:cart/addresses/delivery': addAddress,
  'DELETE /users/:user/carts/:cart/addresses/delivery': removeAddress,
  'POST /users/:user/carts/:cart/addresses/giftCardDelivery': setContactDetails,
  'POST /users/:user/carts/:cart/delivery/bopisonly': requirePickupOnly,
  'POST /users/:user/carts/:cart/pickup-info': setPickup,
  'POST /users/:user/carts/:cart/update-giftwrap': setGiftWrapAndMessage,
  'PUT /users/:user/carts/:cart/update-giftwrap': setGiftWrapWithoutMessage,
  'PUT /users/:user/carts/:cart/email': setEmail,
};

/** Moves all pickup entries of the bag to another store. */
export const pickupStoreRoutes = {
  'PATCH /users/:user/carts/:cart/preferedStore/:store': (call: Call) => {
    const { storeId } = requireStore(call.params.store);
    const bag = requireBag(call);
    for (const line of bag.lines) if (line.storeId) line.storeId = storeId;
    return {};
  },
};
