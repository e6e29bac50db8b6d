import type { CartEntry } from '../../src/records/cart.ts';
import type { OrderDetails, OrderLine, OrderLineGroup, OrderListEntry } from '../../src/records/order.ts';
import { wrapEntryNumber } from '../cart/record.ts';
import { day } from '../clock.ts';
import type { Shop } from '../http/call.ts';
import type { OrderReturn, PlacedOrder } from './orders.ts';

const hour = 3_600_000;

/** The time from the order to each step, in milliseconds. */
const stepDelays = { cancellationEnds: hour, readyForPickup: 2 * hour, sent: day, pickedUp: 2 * day };

/** Returns a time such as "1/31/27 14:05 PDT". Without "PDT", the app would read it as Chicago time. */
function formatPacificTime(time: number): string {
  const parts = new Intl.DateTimeFormat('en-US', {
    timeZone: 'America/Los_Angeles',
    month: 'numeric',
    day: '2-digit',
    year: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  }).format(time);
  return `${parts.replace(',', '')} PDT`;
}

/**
 * Returns noon in UTC on the given date. At this time, all countries of the shop and the US west coast have the same
 * date.
 */
const formatNoon = (date: string) => formatPacificTime(Date.parse(`${date}T12:00:00Z`));

export const toIsoWithOffset = (time: number): string => new Date(time).toISOString().replace(/\.\d+Z$/, '+00:00');

const giftCardStyles = { PHYSICAL_GIFTCARD: 'PGC', ELECTRONIC_GIFTCARD: 'EGC' };

function orderLineRecord(
  { product, quantity, basePrice, totalPrice, freeGift, deliveryPointOfService }: CartEntry,
  status: string,
): OrderLine {
  const isAhead = !!product.preOrder || !!product.backOrder;
  const shipDate = product.preOrderShipDate ?? product.stock.asnDate;
  return {
    skuCode: product.baseProduct,
    styleName: product.giftCardType ? giftCardStyles[product.giftCardType] : product.name,
    imageUrl: product.images[0]?.url ?? '',
    productUrl: product.url,
    priceValue: basePrice.value,
    priceFormattedValue: basePrice.formattedValue,
    basePriceValue: basePrice.value,
    basePriceFormattedValue: basePrice.formattedValue,
    subTotalPriceValue: totalPrice.value,
    subTotalPriceFormattedValue: totalPrice.formattedValue,
    skuColor: product.colorName,
    skuSize: product.baseOptions[0]?.selected.displaySizeDescription ?? '',
    quantity,
    freeGift,
    orderLineStatus: status,
    preOrder: !!product.preOrder,
    backOrder: !!product.backOrder,
    supplyType: isAhead ? 'ASN' : 'ONHAND',
    isBopis: !!deliveryPointOfService,
    ...(isAhead && shipDate && { estimatedShipDate: formatNoon(shipDate) }),
    product: { code: product.code, name: product.name },
  };
}

/** The products that the shopper has bought, without gift wrap and without a declined gift. */
export const orderedProducts = ({ record }: PlacedOrder): CartEntry[] =>
  record.entries.filter(({ entryNumber, fulfilled }) => entryNumber !== wrapEntryNumber && fulfilled);

const giftWrapCost = ({ record }: PlacedOrder): number =>
  record.entries.find(({ entryNumber }) => entryNumber === wrapEntryNumber)?.totalPrice.value ?? 0;

/** What the shopper paid for the returned lines, including tax, in cents. */
const refundOf = ({ quoted }: PlacedOrder, { entries }: OrderReturn): number =>
  quoted.lines
    .filter((_, entryNumber) => entries.includes(entryNumber))
    .reduce((sum, line) => sum + line.total - line.productDiscount - line.orderDiscount + line.tax, 0);

/**
 * Returns an object with the group under the given name, or `undefined` for an empty group, so that the reply does not
 * contain it.
 */
const omitEmptyGroup = <Name extends string>(name: Name, groups: OrderLineGroup[]) =>
  groups.length ? ({ [name]: groups } as Record<Name, OrderLineGroup[]>) : undefined;

function groupLinesByStatus(order: PlacedOrder, { clock, origin }: Shop): Partial<OrderDetails> {
  const { placed, cancelled, record, returns = [] } = order;
  const goods = orderedProducts(order);
  const group = (entries: CartEntry[], status: string, time: number): OrderLineGroup[] =>
    entries.length
      ? [
          {
            orderLineDetails: entries.map((entry) => orderLineRecord(entry, status)),
            groupDate: formatPacificTime(time),
          },
        ]
      : [];
  if (cancelled) return { cancelledGroup: { cancelledGroupData: group(goods, 'Canceled', cancelled) } };

  const age = clock.now() - placed;
  const pickupGoods = goods.filter(({ deliveryPointOfService }) => deliveryPointOfService);
  const isReturned = ({ entryNumber }: CartEntry) => returns.some(({ entries }) => entries.includes(entryNumber));
  const deliveryGoods = goods.filter((entry) => !entry.deliveryPointOfService && !isReturned(entry));
  const processingGoods = [
    ...(age < stepDelays.sent ? deliveryGoods : []),
    ...(age < stepDelays.readyForPickup ? pickupGoods : []),
  ];
  const pickedUpGoods = age >= stepDelays.pickedUp ? pickupGoods : [];
  const readyGoods = age >= stepDelays.readyForPickup && age < stepDelays.pickedUp ? pickupGoods : [];
  const trackingUrl = `${origin}/tracking/${record.code}`;
  const shipped = group(age >= stepDelays.sent ? deliveryGoods : [], 'Shipped', placed + stepDelays.sent);
  const returned = returns.flatMap((orderReturn) =>
    group(
      goods.filter(({ entryNumber }) => orderReturn.entries.includes(entryNumber)),
      orderReturn.isPending ? 'In-Transit' : 'Refunded',
      orderReturn.time,
    ).map((lineGroup) => ({
      ...lineGroup,
      trackingUrl,
      orderReturnType: orderReturn.type,
      pendingReturn: !!orderReturn.isPending,
      refundTotal: refundOf(order, orderReturn) / 100,
    })),
  );
  const returnStatus = returns.some(({ isPending }) => isPending) ? 'Return in progress' : 'Return complete';
  return {
    processingGroup: omitEmptyGroup('processingGroupData', group(processingGoods, 'Processing', placed)),
    shippingGroup: omitEmptyGroup(
      'shippingGroupData',
      shipped.map((lineGroup) => ({ ...lineGroup, trackingUrl })),
    ),
    returnGroup: omitEmptyGroup('returnGroupData', returned),
    returnStatus: returns.length ? returnStatus : undefined,
    readyForPickupGroup: omitEmptyGroup(
      'readyForPickupData',
      group(readyGoods, 'Ready', placed + stepDelays.readyForPickup),
    ),
    pickedupGroup: omitEmptyGroup('pickedupGroupData', group(pickedUpGoods, 'Picked up', placed + stepDelays.pickedUp)),
  };
}

export const canCancel = ({ placed, cancelled }: PlacedOrder, { clock }: Shop): boolean =>
  !cancelled && clock.now() - placed < stepDelays.cancellationEnds;

function addressRecords({ record }: PlacedOrder): Partial<OrderDetails> {
  const { deliveryAddress: to, pickupInfo, entries } = record;
  const store = entries.find(({ deliveryPointOfService }) => deliveryPointOfService)?.deliveryPointOfService;
  const contact = (person: NonNullable<typeof pickupInfo>['pickupPerson']) =>
    person && {
      name: `${person.firstName} ${person.lastName}`,
      email: person.email,
      phone: person.phoneNumber ?? '',
    };
  return {
    ...(to && {
      shippingAddress: {
        companyName: to.companyName,
        firstName: to.firstName,
        lastName: to.lastName,
        addressLine1: to.line1,
        addressLine2: to.line2,
        town: to.town,
        region: to.region?.isocodeShort,
        postalCode: to.postalCode,
        phone: to.phone,
        email: to.email,
      },
    }),
    ...(store && {
      storeAddress: {
        displayName: store.displayName,
        addressLine1: store.address.line1,
        addressLine2: store.address.line2 ?? '',
        town: store.address.town,
        region: store.address.region.isocodeShort,
        postalCode: store.address.postalCode,
        phone: store.address.phone,
        typeOfPickup: pickupInfo?.curbside ? 'Curbside' : 'In-Store',
      },
      pickupInfo: contact(pickupInfo?.pickupPerson),
      alternatePickupInfo: contact(pickupInfo?.alternativePickupPerson),
    }),
  };
}

export function orderDetails(order: PlacedOrder, shop: Shop): OrderDetails {
  const { record, payments, cancelled, returns = [] } = order;
  const arrival = record.deliveryMode?.estimatedDeliveryDate;
  const greeting = record.entries.find(({ egiftCardExtraInfo }) => egiftCardExtraInfo)?.egiftCardExtraInfo;
  const groups = groupLinesByStatus(order, shop);
  return {
    code: record.code,
    orderStatus: cancelled ? 'Canceled' : groups.processingGroup ? 'Processing' : 'Shipped',
    numberOfItems: record.totalItems,
    currencyIso: record.totalPriceWithTax.currencyIso,
    orderSubTotalValue: record.subTotal.value,
    orderDiscountTotalPriceValue: record.totalDiscounts.value,
    orderShippingTotalPriceValue: record.deliveryCost?.value ?? 0,
    giftWrapAmountValue: giftWrapCost(order),
    donationAmountValue: 0,
    orderTaxTotalValue: record.totalTax.value,
    orderGrandTotalPriceValue: record.totalPriceWithTax.value,
    ...addressRecords(order),
    shipViaDescription: record.deliveryMode?.name,
    estimatedDeliveryDate: arrival && formatNoon(arrival),
    billingInfo: payments.map(({ option, cardType, cardNumber, userId }) => ({
      paymentOption: option,
      cardCardType: cardType,
      cardAccountNumber: cardNumber,
      userId,
    })),
    ...(payments.some(({ option }) => option === 'AFTERPAY') && { afterpayOrderId: `A${record.code}` }),
    transactionGroup: {
      // The charges have the same sequence as the payments in `billingInfo`, because the app finds the charge of a gift
      // card by the position of its payment.
      transactionDetailData: [
        ...(cancelled ? ['Charge', 'Refund'] : ['Charge']).flatMap((transactionType) =>
          payments.map(({ amount }) => ({ transactionType, transactionAmountValue: amount / 100 })),
        ),
        ...returns
          .filter(({ isPending }) => !isPending)
          .map((orderReturn) => ({
            transactionType: 'Refund',
            transactionAmountValue: refundOf(order, orderReturn) / 100,
          })),
      ],
    },
    ...(groups.shippingGroup && { returnLink: `${shop.origin}/returns/${record.code}` }),
    enableCancellation: canCancel(order, shop),
    eGiftCardOrder: !!greeting,
    eGiftCardRecipientName: greeting?.toName,
    ...groups,
  };
}

export const toOrderListEntry = ({ record, placed, cancelled }: PlacedOrder): OrderListEntry => ({
  orderId: record.code,
  guid: record.guid,
  status: cancelled ? 'CANCELLED' : 'CREATED',
  channel: 'Online',
  purchaseDate: toIsoWithOffset(placed),
  currencyIso: record.totalPriceWithTax.currencyIso,
  Total: record.totalPriceWithTax.value,
  totalNoOfItems: record.totalItems,
});
