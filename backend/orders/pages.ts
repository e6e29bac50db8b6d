import type { Call, Handler } from '../http/call.ts';
import { translate } from '../languages/languages.ts';
import { createPage, escapeHtml } from '../page.ts';
import { orderDetails, orderedProducts } from './details.ts';
import type { PlacedOrder } from './orders.ts';

/** Returns "de" for pages below /DE/de_DE. */
const languageOf = (path: string) => /^\/\w\w\/(\w\w)_/.exec(path)?.[1];

/** Everybody who knows the order number and the e-mail address can see the order, as in other shops. */
function findOrder({ body, query, shop }: Call): PlacedOrder | undefined {
  const readField = (name: string) => String(body[name] ?? query.get(name) ?? '').trim();
  const order = shop.orders.find(readField('orderID'));
  return order?.email.toLowerCase() === readField('email').toLowerCase() ? order : undefined;
}

function orderSearchForm({ path, query }: Call): string {
  const language = languageOf(path);
  const field = (name: string, label: string, type: string) =>
    `<label>${translate(label, language)}<input name="${name}" type="${type}" required value="${escapeHtml(query.get(name) ?? '')}"></label>`;
  const hint = query.get('orderID')
    ? 'We can’t find this order. Please check both fields.'
    : 'The order number is in our confirmation e-mail.';
  return `<p>${translate(hint, language)}</p><form>
${field('orderID', 'Order number', 'text')}${field('email', 'E-mail address', 'email')}
<button>${translate('Find my order', language)}</button></form>`;
}

const textsByGroup = {
  cancelledGroup: 'This order was cancelled.',
  returnGroup: 'Your return is on its way. We send the money back as soon as it is here.',
  processingGroup: 'We are packing it.',
  readyForPickupGroup: 'It waits for you in the store.',
  pickedupGroup: 'You have picked it up.',
  shippingGroup: 'It is on its way to you.',
} as const;

/** Shows the state of an order, and a button to return it. */
const showOrder: Handler = (call) => {
  const order = findOrder(call);
  // If the page's address names no language, the page uses the language of the order.
  const language = languageOf(call.path) ?? order?.bag.language ?? 'en';
  if (!order) return createPage(translate('Where is my order?', language), orderSearchForm(call), language);

  const details = orderDetails(order, call.shop);
  const isRefunded = details.returnStatus === 'Return complete';
  const state = isRefunded
    ? 'Your return is here, and we have sent the money back.'
    : (Object.entries(textsByGroup).find(([group]) => details[group as keyof typeof textsByGroup])?.[1] ?? '');
  const { deliveryMode, totalPriceWithTax } = order.record;
  const day = deliveryMode?.estimatedDeliveryDate;
  const isExpected = day && !details.returnGroup && (details.processingGroup || details.shippingGroup);
  const hidden = (name: string, value: string) => `<input type="hidden" name="${name}" value="${escapeHtml(value)}">`;
  return createPage(
    translate('Order #', language, order.record.code),
    `<p><b>${translate(state, language)}</b></p>
${isExpected ? `<p>${translate('Expected on #', language, new Date(day).toLocaleDateString(language, { dateStyle: 'long', timeZone: 'UTC' }))}</p>` : ''}
<p>${orderedProducts(order)
      .map(({ product, quantity }) => escapeHtml(`${quantity} × ${product.name}`))
      .join('<br>')}</p>
<p>${escapeHtml(totalPriceWithTax.formattedValue)}</p>
${details.shippingGroup ? `<form method="post">${hidden('orderID', order.record.code)}${hidden('email', order.email)}<button>${translate('Send it back', language)}</button></form>` : ''}`,
    language,
  );
};

const returnOrder: Handler = (call) => {
  const order = findOrder(call);
  if (order && orderDetails(order, call.shop).shippingGroup) {
    const { returns = [] } = order;
    const isBack = (entry: number) => returns.some(({ entries }) => entries.includes(entry));
    const entries = orderedProducts(order).flatMap(({ deliveryPointOfService, entryNumber }) =>
      deliveryPointOfService || isBack(entryNumber) ? [] : entryNumber,
    );
    order.returns = [...returns, { entries, time: call.shop.clock.now(), type: 'Online Return', isPending: true }];
  }
  return showOrder(call);
};

/** Opens an order by the links in its details: `returnLink` and `trackingUrl`. They work without an e-mail address. */
const showLinkedOrder: Handler = (call) => {
  const order = call.shop.orders.find(call.params.order);
  const query = new URLSearchParams(order && { orderID: order.record.code, email: order.email });
  return showOrder({ ...call, query });
};

export const shopOrderPages = {
  'GET /:country/:language/track-order': showOrder,
  'POST /:country/:language/track-order': returnOrder,
};
export const indianOrderPages = {
  'GET /s/VellIN/trackorderemail': showOrder,
  'POST /s/VellIN/trackorderemail': returnOrder,
};
export const orderPages = {
  'GET /tracking/:order': showLinkedOrder,
  'GET /returns/:order': showLinkedOrder,
  'POST /tracking/:order': returnOrder,
  'POST /returns/:order': returnOrder,
};
