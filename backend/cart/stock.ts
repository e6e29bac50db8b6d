import type { AvailabilityDetail, ReservationLine } from '../../src/records/cart.ts';
import { reservedQuantity, warehouse } from '../catalogue/reservedStock.ts';
import { day } from '../clock.ts';
import type { Call, Handler } from '../http/call.ts';
import { isRecord, requireArray, requireRecord, type UnknownRecord } from '../http/fields.ts';
import { requireToken } from '../members/session.ts';
import { promisedDeliveryDate } from './delivery.ts';
import { wrapEntryNumber } from './record.ts';

/** Stock that is reserved for an order. */
export type HeldStock = { order: string; code: string; place: string; quantity: number; expires: number };

/** The last four pieces of a product are sent by stores, and not by the warehouse. */
const isSentByStores = (left: number) => left > 0 && left <= 4;

/** The warehouse service returns numeric product codes as numbers, and all other codes as strings. */
const toWarehouseProductId = (code: string) => Number(code) || code;

function availabilityRecord(code: string, place: string, { shop }: Call): AvailabilityDetail {
  const { catalogue } = shop;
  const variant = catalogue.findVariant(code);
  const isWarehouse = place === warehouse;
  const all = variant ? (isWarehouse ? catalogue.stockOnline(variant) : catalogue.stockInStore(variant, place)) : 0;
  const availableQuantity = Math.max(0, all - reservedQuantity(code, place, shop));
  const expectedQuantity = variant && isWarehouse ? catalogue.expectedStock(variant) : 0;
  return {
    itemName: code,
    facilityName: place,
    viewName: isWarehouse ? 'ECOM-GLOBAL-DC' : 'BOPIS-GLOBAL-STORE',
    viewConfiguration: isWarehouse ? 'Vells-ECOM' : 'Vells-BOPIS',
    atcQuantity: availableQuantity,
    dcGroupQuantity: isWarehouse && !isSentByStores(all) ? availableQuantity : 0,
    atcStatus: availableQuantity || expectedQuantity ? 'In Stock' : 'Out of Stock',
    futureInventory: { totalInTransitQuantity: expectedQuantity },
  };
}

const requireCriteria = ({ body }: Call) =>
  requireRecord(requireRecord(body, 'availabilityRequest'), 'availabilityCriteria');

const availabilityReply = (details: AvailabilityDetail[]) => {
  const availabilityDetail = details.map((detail) => ({ ...detail, itemName: toWarehouseProductId(detail.itemName) }));
  return { availability: { availabilityDetails: { availabilityDetail } } };
};

/** Returns the stock of each requested product in the requested store or warehouse. */
const checkStockInPlaces: Handler = (call) => {
  requireToken(call);
  const items = requireArray(requireCriteria(call), 'items').filter(isRecord);
  return availabilityReply(
    items.map(({ productCode, facility }) => availabilityRecord(String(productCode), String(facility), call)),
  );
};

const checkWarehouseStock: Handler = (call) => {
  requireToken(call);
  const { itemName } = requireRecord(requireCriteria(call), 'itemNames');
  return availabilityReply([itemName].flat().map((code) => availabilityRecord(String(code), warehouse, call)));
};

export const availabilityRoutes = {
  'POST /services/atc/availability/getMultiAvailabilityList': checkStockInPlaces,
  'POST /services/atc/availability/getAvailabilityList': checkWarehouseStock,
};

/** Formats a time as "MM/DD/YY HH:mm +0000". */
const formatOrderTime = (time: number): string =>
  new Date(time).toISOString().replace(/^..(..)-(..)-(..)T(.{5}).*$/, '$2/$3/$1 $4 +0000');

function reserveLine(entry: UnknownRecord, index: number, call: Call): ReservationLine {
  const { product, quantity, lineNumber, deliveryPointOfService: store, freeGift } = entry;
  const code = String(isRecord(product) ? product.code : '');
  const place = isRecord(store) ? String(store.name) : warehouse;
  const { atcQuantity, futureInventory } = availabilityRecord(code, place, call);
  const requestedQuantity = Number(quantity) || 0;
  const isAllocated = requestedQuantity <= atcQuantity + futureInventory.totalInTransitQuantity;
  const now = call.shop.clock.now();
  const shipCode = call.query.get('omsShipCode');
  const isPickup = place !== warehouse;
  const variant = call.shop.catalogue.findVariant(code);
  const isFromStore = !isPickup && variant && isSentByStores(call.shop.catalogue.stockOnline(variant));
  return {
    orderLineNumber: Number(lineNumber) || index + 1,
    itemId: code,
    orderLineStatus: isAllocated ? 'Allocated' : 'Unallocated',
    totalAllocatedQuantity: isAllocated ? requestedQuantity : 0,
    shippingInfo: { shipVia: shipCode ?? '' },
    referenceFields: { referenceField6: freeGift === true ? 'GWP' : '' },
    allocationDetails: isAllocated
      ? [
          {
            allocationType: isPickup ? 'PICKUP' : 'SHIPPING',
            facilityType: isPickup || isFromStore ? 'CS' : 'DC',
            originFacilityAliasID: place,
            committedDeliveryDate: formatOrderTime(
              isPickup ? now + day : Date.parse(promisedDeliveryDate(shipCode, now)),
            ),
            expirationDate: formatOrderTime(now + 25 * 60_000),
          },
        ]
      : [],
  };
}

/** Reserves the bag's products for its order, and releases the order's earlier reservations. */
const reserveBag: Handler = (call) => {
  requireToken(call);
  const { shop } = call;
  const order = String(call.body.allocatedOrderNumber);
  shop.heldStock = shop.heldStock.filter((reservation) => reservation.order !== order);
  // Gift wrap has no stock, so it is not reserved.
  const goods = requireArray(call.body, 'entries')
    .filter(isRecord)
    .filter(({ entryNumber }) => entryNumber !== wrapEntryNumber);
  const orderLine = goods.map((entry, i) => reserveLine(entry, i, call));
  const expires = shop.clock.now() + 25 * 60_000;
  for (const { itemId: code, totalAllocatedQuantity: quantity = 0, allocationDetails } of orderLine) {
    const [{ originFacilityAliasID: place = warehouse } = {}] = [allocationDetails ?? []].flat();
    shop.heldStock.push({ order, code, place, quantity, expires });
  }
  return {
    oms_response: {
      customerOrder: {
        orderLines: { orderLine: orderLine.map((line) => ({ ...line, itemId: toWarehouseProductId(line.itemId) })) },
        messages: { message: [] },
        show2Day: true,
      },
    },
  };
};

export const reservationRoutes = { 'POST /oms/reservation': reserveBag };
