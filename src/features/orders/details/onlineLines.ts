import { navShowModal } from '@/core/navigation';
import { type Texts, trKeys } from '@/i18n';
import type { Country } from '@/records/address';
import type { RefundToolTip } from '@/records/content';
import { automation, format } from '@/ui/automation';
import { trackWriteReviewsPressed } from '@/ui/reviews';
import { StartExchangeReturnOptions, trackBuyAgainNavigation } from '../analytics';
import type { Line, OrderRow } from '../model/records';
import { isGiftCard } from '../model/texts';
import { goToExchangeAndReturns, goToProduct } from '../navigation';
import { toShownLine } from './lines';
import type { LineTestIds, ShownLine } from './purchasePage';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/** The data that the sections of an order page need in addition to the order. */
export type OrderPageContext = {
  tr: Texts;
  componentId: string;
  email?: string;
  country?: Partial<Country>;
  tooltips?: Partial<RefundToolTip>;
  isReturnTrackingEnabled: boolean;
  /** True if shoppers start and track returns in the app. Otherwise, they do both on the shop's web site. */
  hasReturnsInApp: boolean;
};

export const createLineTestIds = (index: number | string): LineTestIds => ({
  panel: format(testIds.ItemContainer, { index }),
  picture: format(testIds.ProductImageClick, { index }),
  name: format(testIds.ItemName, { index }),
  price: format(testIds.ItemPriceTotal, { index }),
  color: format(testIds.ItemColor, { index }),
  size: format(testIds.ItemSize, { index }),
  quantity: format(testIds.ItemQty, { index }),
  note: format(testIds.NotEligibleForReturn, { index }),
});

export function openProductToBuyAgain(order: string | undefined, line: Line) {
  trackBuyAgainNavigation(order, line);
  return goToProduct(line);
}

function openReview(line: Line) {
  if (line.skuCode) trackWriteReviewsPressed(line.skuCode);
  return navShowModal({ name: 'WriteReviewScreen', passProps: { entry: line } }).catch(() => {});
}

/** The links that are shown below an order line. They depend on the status of the line. */
type LineActions = { buyAgain?: boolean; startReturn?: boolean; review?: boolean };

/**
 * Prepares the order lines of one group for the page. Their React keys begin with `key`. Their test ids contain `index`
 * or, if it is missing, the position of the line.
 */
export type PrepareLines = (
  key: string,
  lines: Line[] | undefined,
  offers?: LineActions,
  index?: number,
) => ShownLine[];

export const createLinePreparer =
  ({ orderDetails: details = {}, orderHistory }: OrderRow, context: OrderPageContext): PrepareLines =>
  (key, lines = [], offers = {}, index) => {
    const { componentId, email, hasReturnsInApp, tr } = context;
    const canGiveBack = offers.startReturn && hasReturnsInApp && Boolean(details.returnLink);
    const giveBack = () => goToExchangeAndReturns(componentId, details, email, StartExchangeReturnOptions.Item);
    return lines.map((line, at) => {
      const position = index ?? at;
      const id = (template: string) => format(template, { index: position });
      return toShownLine(tr, line, {
        key: `${key}-orderIndex${at}`,
        currency: details.currencyIso,
        ids: createLineTestIds(position),
        links: [
          offers.buyAgain && {
            label: tr.string(Order.BUY_AGAIN),
            onPress: () => openProductToBuyAgain(orderHistory.orderId, line),
            id: id(testIds.BuyAgain),
          },
          canGiveBack &&
            !isGiftCard(line) && {
              label: tr.string(Order.START_RETURN_OR_EXCHANGE),
              onPress: giveBack,
              id: id(testIds.StartReturnOrExchangeItem),
            },
          offers.review &&
            !isGiftCard(line) && {
              label: tr.string(Order.WRITE_A_REVIEW),
              onPress: () => openReview(line),
              id: testIds.WriteAReview,
            },
        ],
      });
    });
  };
