import type { CartChangeResult, EGiftCardDetails, EntryInventory } from '../../src/records/cart.ts';
import type { Variant } from '../catalogue/catalogue.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { isRecord, pickValues, requireArray, requireFields, requireRecord } from '../http/fields.ts';
import { findStore, requireStore } from '../stores/stores.ts';
import { type Bag, type BagLine, hasTooManyGiftCards, isEGiftCard, requireBag, setQuantity } from './bags.ts';
import { cartRecord, giftEntryNumber, wrapEntryNumber } from './record.ts';

const unknownEntryRefusal = (number: unknown) => refusal('UnknownIdentifierError', `The cart has no entry ${number}`);

function cartChangeRecord(bag: Bag, call: Call, number: number, before = 0, status = 'success'): CartChangeResult {
  const entry = cartRecord(bag, call.shop).entries.find(({ entryNumber }) => entryNumber === number);
  if (!entry) throw unknownEntryRefusal(number);
  return { entry, quantity: entry.quantity, quantityAdded: entry.quantity - before, statusCode: status };
}

const quantityReducedStatus = 'maxOrderQuantityExceeded';
/** The app recognises the limit for gift cards by this `statusCode`. */
const tooManyGiftCardsReply = { statusCode: 'giftCardMaxOrderQuantityExceeded' };

function pickupStore(id: unknown): string | undefined {
  if (!id) return undefined;
  const store = findStore(id);
  if (!store?.bopisStore) throw refusal('UnknownIdentifierError', `No orders can be picked up at store ${id}`);
  return store.storeId;
}

function parseEGift(value: unknown): EGiftCardDetails | undefined {
  if (!isRecord(value)) return undefined;
  requireFields(value, ['recipientEmail']);
  const fields = pickValues(value, ['fromName', 'toName', 'message', 'recipientEmail']);
  return { fromName: '', toName: '', message: '', recipientEmail: '', ...fields };
}

function requireVariant(code: unknown, { shop }: Call): Variant {
  const variant = shop.catalogue.findVariant(String(code));
  if (!variant) throw refusal('UnknownIdentifierError', `There is no product ${code}`);
  return variant;
}

/**
 * Adds a product to the bag. If the bag already has the same product for the same pickup store, or for delivery, only
 * the quantity of that entry grows. E-gift cards always get an entry of their own.
 */
export function addToBag(
  bag: Bag,
  code: unknown,
  quantity: number,
  call: Call,
): CartChangeResult | { statusCode: string } {
  const variant = requireVariant(code, call);
  const { deliveryPointOfService: place, egiftCardExtraInfo } = call.body;
  const storeId = pickupStore(isRecord(place) ? (place.storeId ?? place.name) : undefined);
  const eGift = parseEGift(egiftCardExtraInfo);
  const existingLine = bag.lines.find(
    (line) => line.variant === variant && line.storeId === storeId && !line.eGift && !eGift,
  );
  const line: BagLine = existingLine ?? { variant, quantity: 0, storeId, eGift };
  const before = line.quantity;
  if (hasTooManyGiftCards(bag, line, before + quantity)) return tooManyGiftCardsReply;
  const { isCut } = setQuantity(line, before + quantity, call);
  if (!existingLine) bag.lines.push(line);
  return cartChangeRecord(bag, call, bag.lines.indexOf(line), before, isCut ? quantityReducedStatus : 'success');
}

const addEntry: Handler = (call) => {
  const bag = requireBag(call);
  const { code } = requireRecord(call.body, 'product', ['code']);
  return addToBag(bag, code, Number(call.body.quantity ?? 1), call);
};

export function findLine(bag: Bag, wantedNumber: unknown): BagLine {
  const line = bag.lines.find((_line, number) => String(number) === String(wantedNumber));
  if (!line) throw unknownEntryRefusal(wantedNumber);
  return line;
}

export const removeLine = (bag: Bag, line: BagLine) => bag.lines.splice(bag.lines.indexOf(line), 1);

const changeEntry: Handler = (call) => {
  const bag = requireBag(call);
  const { quantity, fulfilled } = call.body;
  if (call.params.entry === String(giftEntryNumber) && typeof fulfilled === 'boolean') {
    bag.declinesGift = !fulfilled;
    return cartChangeRecord(bag, call, giftEntryNumber);
  }
  const line = findLine(bag, call.params.entry);
  requireFields(call.body, ['quantity']);
  if (Number(quantity) === 0) {
    removeLine(bag, line);
    return {};
  }
  if (hasTooManyGiftCards(bag, line, Number(quantity))) return tooManyGiftCardsReply;
  const before = line.quantity;
  const { isCut } = setQuantity(line, Number(quantity), call);
  return cartChangeRecord(bag, call, bag.lines.indexOf(line), before, isCut ? quantityReducedStatus : 'success');
};

/** Replaces an entry, for example to switch it between delivery and pickup. */
const replaceEntry: Handler = (call) => {
  const bag = requireBag(call);
  const line = findLine(bag, call.params.entry);
  requireFields(call.body, ['code', 'quantity']);
  const next = { ...line, variant: requireVariant(call.body.code, call), storeId: pickupStore(call.body.pickupStore) };
  setQuantity(next, Number(call.body.quantity), call);
  Object.assign(line, next);
  return cartChangeRecord(bag, call, bag.lines.indexOf(line));
};

const removeEntry: Handler = (call) => {
  const bag = requireBag(call);
  if (call.params.entry === String(wrapEntryNumber)) bag.wrapped = false;
  else removeLine(bag, findLine(bag, call.params.entry));
  return {};
};

const switchAllToDelivery: Handler = (call) => {
  const bag = requireBag(call);
  const lines = bag.lines.map((line) => ({ ...line, storeId: undefined }));
  for (const line of lines) setQuantity(line, line.quantity, call);
  bag.lines = lines;
  return cartRecord(bag, call.shop);
};

const readInventory: Handler = (call): EntryInventory => {
  const { lines } = requireBag(call);
  const { storeId } = requireStore(call.query.get('storeId'));
  return {
    entryInventory: lines.map(({ variant, quantity }, number) => {
      const stockLevel = call.shop.catalogue.stockInStore(variant, storeId);
      return { entryNumber: number, productCode: variant.code, stockLevel, available: stockLevel >= quantity };
    }),
  };
};

/** Changes the greetings of the e-gift cards in the bag. */
const changeGreetings: Handler = (call) => {
  const bag = requireBag(call);
  for (const { entryNumber, egiftCardExtraInfo } of requireArray(call.body, 'entries').filter(isRecord)) {
    const line = findLine(bag, entryNumber);
    if (!isEGiftCard(line)) throw unknownEntryRefusal(entryNumber);
    line.eGift = parseEGift(egiftCardExtraInfo);
  }
  return cartRecord(bag, call.shop);
};

export const entryRoutes = {
  'POST /users/:user/carts/:cart/entries': addEntry,
  'PATCH /users/:user/carts/:cart/entries/:entry': changeEntry,
  'PUT /users/:user/carts/:cart/entries/:entry': replaceEntry,
  'DELETE /users/:user/carts/:cart/entries/:entry': removeEntry,
  'PUT /users/:user/carts/:cart/entries/update-to-delivery': switchAllToDelivery,
  'GET /users/:user/carts/:cart/entryInventory': readInventory,
  'POST /users/:user/carts/:cart/updateCart': changeGreetings,
};
