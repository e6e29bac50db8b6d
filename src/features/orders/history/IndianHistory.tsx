import { merakFlows, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { joinOrders } from '../model/history';
import type { Details, IndianRow } from '../model/records';
import { IndianOrder } from './IndianOrder';
import { PurchaseList } from './PurchaseList';
import { nextPage } from './paging';
import { type HistoryProps, useHistory } from './useHistory';
import { useOpenIndianOrder } from './useOpenDetails';

const { fetchPurchaseHistory } = merakFlows.orderHistory;
const numberOf = ({ orderHistory: { code } }: IndianRow) => code;

/** What the member has ordered in India, where stores keep no account of it. */
export function IndianHistory({ componentId, deeplink }: HistoryProps) {
  const dispatch = useAppDispatch();
  const { pagination, purchaseDetails, purchaseHistory } = useAppSelector((state) => state.orderHistory.data);
  const request = useAppSelector((state) => requestResult(state, 'orderHistory', 'fetchPurchaseHistory'));
  const { uid = '', phone = '' } = useAppSelector(({ user }) => user.data);
  const open = useOpenIndianOrder(componentId);
  const join = (orders = purchaseHistory, details = purchaseDetails): IndianRow[] =>
    joinOrders(orders, details as Details[] | undefined, ({ code }) => code);

  const list = useHistory(deeplink, {
    load: () => fetchPurchaseHistory(dispatch, uid, phone, { currentPage: 0 }),
    loadPage(currentPage) {
      const pages = pagination && 'pages' in pagination ? pagination : undefined;
      const query = { currentPage, ...pages?.pages?.[currentPage], pagination: pages };
      return fetchPurchaseHistory(dispatch, uid, phone, query, { loadMoreMode: true });
    },
    async openLinked(orderNumber, found) {
      // A list that could not be read says so itself.
      if (!found) return;
      const rows = join(found.purchaseHistory, found.purchaseDetails);
      const row = rows.find((one) => String(numberOf(one)) === orderNumber);
      // The shop's site knows also those that are too old for the first page.
      if (row || nextPage(found.pagination)) await open(row ?? { orderHistory: { code: orderNumber } });
      else throw new Error('The member has no such order');
    },
  });

  return (
    <PurchaseList
      rows={join()}
      keyOf={numberOf}
      draw={(row, index) => <IndianOrder {...{ componentId, row, index }} />}
      request={request}
      {...list}
    />
  );
}
