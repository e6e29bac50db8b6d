import type { PurchaseDetails, PurchaseList, PurchaseSummary } from '../../src/records/india.ts';
import type { OrderLine, OrderLineGroup } from '../../src/records/order.ts';
import { cartRoutes } from '../cart/routes.ts';
import { titleOf } from '../catalogue/offers.ts';
import { productRecord } from '../catalogue/records.ts';
import { day } from '../clock.ts';
import { type Call, type Handler, paginate, refusal } from '../http/call.ts';
import { requireFields } from '../http/fields.ts';
import { requireMember } from '../members/session.ts';
import { orderDetails, toIsoWithOffset } from '../orders/details.ts';
import type { PlacedOrder } from '../orders/orders.ts';

/** India's app expects dates without a time zone. */
const formatDate = (time: number): string => toIsoWithOffset(time).slice(0, 19);

const pictureFields = (code: string, { shop }: Call) => {
  const item = shop.catalogue.findVariant(code)?.item;
  return {
    galleryImageList: { galleryImage: item ? productRecord(shop, item, 'IN').galleryImageList.galleryImage : [] },
  };
};

const ordersOf = (call: Call): PlacedOrder[] =>
  call.shop.orders.ofMember({ member: requireMember(call) }).filter(({ bag }) => bag.country === 'IN');

const purchaseSummary = ({ record, placed }: PlacedOrder, call: Call): PurchaseSummary => ({
  code: record.code,
  placed: formatDate(placed),
  Status: 'created',
  ...(call.shop.clock.now() - placed > day && { ExtnShippedDate: formatDate(placed + day) }),
  entries: record.entries.map(({ quantity, product: sold }) => ({
    quantity,
    product: { ...sold, ...pictureFields(sold.code, call) },
  })),
});

const listPurchases: Handler = (call): PurchaseList => {
  const all = ordersOf(call);
  const { pageItems, pagination } = paginate(call, all, 7);
  const { currentPage, pageSize, totalPages } = pagination;
  const key = (at: number) => all[Math.min(at, all.length - 1)]?.record.code ?? '';
  return {
    orders: pageItems.map((order) => purchaseSummary(order, call)),
    pagination: {
      currentPage,
      totalPages,
      pages: Array.from({ length: totalPages }, (_, i) => ({
        FromOrderHeaderKey: key(i * pageSize),
        ToOrderHeaderKey: key((i + 1) * pageSize - 1),
      })),
    },
  };
};

const readPurchase: Handler = (call): PurchaseDetails => {
  requireFields(call.body, ['orderNumber']);
  const order = ordersOf(call).find(({ record }) => record.code === call.body.orderNumber);
  if (!order) throw refusal('UnknownIdentifierError', `There is no order ${call.body.orderNumber}`);
  const { email, quoted, record } = order;
  const details = orderDetails(order, call.shop);
  const { processingGroup, shippingGroup, returnGroup, cancelledGroup } = details;
  const isDelivered = call.shop.clock.now() - order.placed > 5 * day;

  const lineOf = (line: OrderLine) => {
    const sold = record.entries.find((entry) => entry.product.code === line.product.code)?.product;
    return {
      ...line,
      status: line.orderLineStatus,
      product: { ...line.product, baseOptions: sold?.baseOptions ?? [], ...pictureFields(line.product.code, call) },
    };
  };
  const mapGroups = (lineGroups: OrderLineGroup[] = []) =>
    lineGroups.map((group) => ({ ...group, orderLineDetails: group.orderLineDetails.map(lineOf) }));

  return {
    code: details.code,
    orderStatus: order.cancelled ? 'Cancelled' : isDelivered ? 'Delivered' : details.orderStatus,
    numberOfItems: details.numberOfItems,
    currencyIso: details.currencyIso,
    orderGrandTotalPriceValue: details.orderGrandTotalPriceValue,
    orderHeaderTotalPriceValue: (quoted.delivery - quoted.productDiscounts - quoted.orderDiscounts) / 100,
    orderShippingTotalPriceValue: details.orderShippingTotalPriceValue,
    HeaderCharges: quoted.applied
      .filter(({ offer }) => offer.kind === 'product' || offer.kind === 'order')
      .map(({ offer, amount }) => ({
        ChargeCategory: 'OrderDiscount',
        ChargeAmount: (amount / 100).toFixed(2),
        ...(offer.voucher ? { ExtnCouponID: offer.voucher } : { ExtnPromotionMessage: titleOf(offer, 'IN') }),
      })),
    billingInfo: [{ PaymentType: record.paymentMethod === 'COD' ? 'COD' : 'CREDIT_CARD' }],
    shippingAddress: details.shippingAddress,
    shipViaDescription: details.shipViaDescription,
    estimatedDeliveryDate: details.estimatedDeliveryDate,
    CustomerEMailID: email,
    ...(shippingGroup && { SearchCriteria1: `IN${record.code}` }),
    ...(isDelivered && { ExtnDeliveredDate: formatDate(order.placed + 5 * day) }),
    ...(processingGroup && { processingGroup: { processingGroup: mapGroups(processingGroup.processingGroupData) } }),
    ...(shippingGroup && { shippingGroup: { shippingGroupData: mapGroups(shippingGroup.shippingGroupData) } }),
    ...(returnGroup && { returnGroup: { returnGroupData: mapGroups(returnGroup.returnGroupData) } }),
    ...(cancelledGroup && { cancelledGroup: { cancelledGroupData: mapGroups(cancelledGroup.cancelledGroupData) } }),
  };
};

export const purchaseRoutes = {
  'GET /users/:user/ordersProductData': listPurchases,
  'POST /users/:user/orderDetailsProductData': readPurchase,
  'POST /users/:user/getPromoIdCarousel': cartRoutes['GET /users/:user/promotions/promocarousel'],
};
