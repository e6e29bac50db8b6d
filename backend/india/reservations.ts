import { randomUUID } from 'node:crypto';
import type { ReservationLine, ReservationReply } from '../../src/records/cart.ts';
import type { ReservationShortage } from '../../src/records/india.ts';
import { type Bag, requireBag } from '../cart/bags.ts';
import { reservedQuantity, warehouse } from '../catalogue/reservedStock.ts';
import { type Call, type Handler, Refusal, refusal } from '../http/call.ts';
import { isRecord, requireFields, requireRecord, type UnknownRecord } from '../http/fields.ts';
import { requireToken } from '../members/session.ts';

export type Reservation = { code: string; quantity: number; expires: number };

const toRecords = (value: unknown) => [value ?? []].flat().filter(isRecord);

type RequestedLine = { code: string; quantity: number; left: number };

function parseLine(line: UnknownRecord, { shop }: Call): RequestedLine {
  requireFields(line, ['LineId', 'ItemID', 'RequiredQty', 'ShippingAddress']);
  requireRecord(line, 'ShippingAddress', ['PostalCode', 'City', 'State']);
  const code = String(line.ItemID);
  const variant = shop.catalogue.findVariant(code);
  const left = variant ? Math.max(0, shop.catalogue.stockOnline(variant) - reservedQuantity(code, warehouse, shop)) : 0;
  return { code, quantity: Number(line.RequiredQty), left };
}

const shortageReply = (missing: RequestedLine[]): ReservationShortage => ({
  errors: [
    {
      error: { ErrorCode: 'EXTNInvRes' },
      items: missing.map(({ code, left }) => ({ errorItem: { Id: code, AvailableQty: left } })),
    },
  ],
});

/**
 * Releases the earlier reservations in `CancelReservations`. Then reserves all requested products, or none if one lacks
 * stock.
 */
const reserveProducts: Handler = (call): ReservationReply => {
  requireToken(call);
  const { clock, reservations } = call.shop;
  const changes = requireRecord(call.body, 'ModifyReservations');
  const { c_reservationType, CancelReservations } = changes;
  const newReservation = requireRecord(changes, 'Promise');
  // A request with `c_reservationType` 2 needs no duration. Without one, it reserves for 15 hours.
  const hours = Number(newReservation.ReservationDuration ?? (c_reservationType === 2 && 15));
  if (!(hours > 0)) throw refusal('ValidationError', 'The field ReservationDuration is missing');
  const cancellations = isRecord(CancelReservations) ? toRecords(CancelReservations.CancelReservation) : [];
  for (const { ReservationID } of cancellations) reservations.delete(String(ReservationID));
  const lines = toRecords(requireRecord(newReservation, 'PromiseLines').PromiseLine).map((line) =>
    parseLine(line, call),
  );
  const missing = lines.filter(({ quantity, left }) => quantity > left);
  if (missing.length) throw new Refusal(400, shortageReply(missing));

  const expires = clock.now() + hours * 3_600_000;
  const orderLine = lines.map(({ code, quantity, left }, i): ReservationLine => {
    const reservationID = randomUUID();
    reservations.set(reservationID, { code, quantity, expires });
    return {
      orderLineNumber: i + 1,
      itemId: code,
      orderLineStatus: 'Allocated',
      totalAllocatedQuantity: quantity,
      orderedQuantity: quantity,
      availableQty: left,
      allocationDetails: {
        reservationID,
        shipNode: 'VELL-IN-DC1',
        committedShipDate: new Date(clock.now() + 86_400_000).toISOString(),
        expirationDate: new Date(expires).toISOString(),
      },
    };
  });
  return { oms_response: { customerOrder: { orderLines: { orderLine }, messages: { message: [] } } } };
};

/** This service expects the token in `authorization`, without "Bearer". */
const saveReservations: Handler = (call) => {
  const { authorization, user_token } = call.headers;
  if (user_token) throw refusal('InvalidAuthorizationHeaderException', 'The token belongs into Authorization');
  const bag = requireBag({ ...call, headers: { ...call.headers, user_token: authorization } });
  bag.reservations = toRecords(call.body.product_items).map((item) => {
    requireFields(item, ['item_id', 'product_id', 'c_reservationId']);
    return String(item.c_reservationId);
  });
  return {};
};

/** In India, all products must be reserved before they can be ordered. */
export function requireReservations({ lines, reservations = [] }: Bag, { shop }: Call) {
  const reservedStock = reservations.flatMap((id) => shop.reservations.get(id) ?? []);
  const isReserved = ({ variant, quantity }: Bag['lines'][number]) =>
    reservedStock.some(
      (reservation) =>
        reservation.code === variant.code && reservation.quantity >= quantity && reservation.expires > shop.clock.now(),
    );
  if (!lines.every(isReserved)) throw refusal('InsufficientStockError', 'Not everything is set aside for this order');
}

export const reservationRoutes = {
  'POST /epoch/cancelReserve': reserveProducts,
  'PATCH /users/:user/carts/:cart/update_reservation': saveReservations,
};
