import { type Texts, trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { type OrderRow, OrderStatus } from '../model/records';
import { formatShippingAddress, isOrderHistoryForEGC } from '../model/texts';
import type { ConditionalList, TextWithId } from '../parts/conditionalList';

const testIds = automation.id.PurchaseHistory;
const { IN_STORE_PICK_UP_NAME, PICK_UP_IN_STORE_NAME } = trKeys.Order;

/** Returns the delivery address or the pickup store of an order, and the person who picks it up. */
export function getDestinationTexts(tr: Texts, row: OrderRow<object>, index: number): ConditionalList<TextWithId> {
  const { orderDetails: details = {}, orderLineItems, status } = row;
  const { pickupInfo: person, shippingAddress, storeAddress } = details;
  const isEGiftCard = isOrderHistoryForEGC(orderLineItems);
  const ship = formatShippingAddress(tr, details, isEGiftCard);
  const id = (template: string) => format(template, { index });
  const pickup = (text: typeof IN_STORE_PICK_UP_NAME, fullName = '') => tr.string(text, { fullName });
  return [
    ship !== undefined && { text: ship, id: isEGiftCard ? testIds.ShippingforECG : id(testIds.ShippingAddress) },
    storeAddress && { text: pickup(IN_STORE_PICK_UP_NAME, storeAddress.displayName), id: id(testIds.StoreAddress) },
    status === OrderStatus.SHIPPING &&
      person && {
        text: pickup(shippingAddress ? IN_STORE_PICK_UP_NAME : PICK_UP_IN_STORE_NAME, person.name),
        id: format(testIds.NameOfPickup, { index: details.code ?? 0 }),
      },
  ];
}
