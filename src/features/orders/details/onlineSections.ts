import groupBy from 'lodash/groupBy';
import { trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { getLineGroups, getLinesAtStage } from '../model/history';
import type { OrderRow, Stage } from '../model/records';
import { formatShipDate, isAwaitingStock, isOrderHistoryForEGC } from '../model/texts';
import { goToTrackOrder, showPickupCode } from '../navigation';
import type { ConditionalList } from '../parts/conditionalList';
import { createDatedHeading, createFilledSections, createNumberedHeading } from './headings';
import { createLinePreparer, type OrderPageContext } from './onlineLines';
import type { Section } from './purchasePage';
import { createReturnSectionBuilder } from './returnSection';

const testIds = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/**
 * Returns the sections of an online order: its order lines, grouped by status. Order lines that are ready for pickup
 * come first.
 */
export function getOnlineSections(row: OrderRow, context: OrderPageContext): ConditionalList<Section> {
  const { tr } = context;
  const { orderDetails: details = {}, orderLineItems } = row;
  const { code } = details;
  const show = createLinePreparer(row, context);
  const showAll = (stage: Stage, key: string) =>
    getLineGroups(details, stage).flatMap(({ orderLineDetails }, at) =>
      show(`${key}-${at}`, orderLineDetails, { buyAgain: true }),
    );
  const ready = showAll('readyForPickupGroup', 'readyForPickupGroupIndex');
  const waiting = getLinesAtStage(details, 'processingGroup');
  const cancelled = showAll('cancelledGroup', 'cancelledGroupIndex');
  const ahead = Object.entries(
    groupBy(waiting.filter(isAwaitingStock), ({ estimatedShipDate = '' }) => estimatedShipDate),
  );
  const processing = waiting.filter((line) => !isAwaitingStock(line));
  return [
    ready.length > 0 && {
      key: 'readyForPickup',
      headings: [{ text: tr.string(Order.READY_FOR_PICK_UP), id: testIds.ReadyForPickup }],
      buttons: [
        code !== undefined && {
          label: tr.string(Order.TAP_AND_SCAN),
          onPress: () => showPickupCode(code),
          id: testIds.TapAndScan,
        },
      ],
      lines: ready,
    },
    ...ahead.map(([estimatedShipDate, lines], at) => ({
      key: `ahead-${estimatedShipDate}`,
      headings: [{ text: formatShipDate(tr, { estimatedShipDate }), id: testIds.ShipsByDate }],
      lines: show(`processingGroupIndex-${at}`, lines),
    })),
    processing.length > 0 && {
      key: 'processing',
      headings: [{ text: tr.string(Order.PROCESSING), id: testIds.Processing }],
      lines: show('processingGroupIndex', processing),
    },
    ...createFilledSections(getLineGroups(details, 'shippingGroup'), (group, at, total) => ({
      key: `shippingGroupIndex-${at}`,
      id: format(testIds.TrackingStatus, { index: at }),
      headings: [
        createNumberedHeading(tr, Order.SHIPMENT_NUMBER, at, total, testIds.ShipmentNumber),
        createDatedHeading(tr, Order.SHIPPED_ON, group.groupDate, 'MMMM DD', testIds.ShippedOn),
      ],
      buttons: [
        Boolean(group.trackingUrl) &&
          !isOrderHistoryForEGC(orderLineItems) && {
            label: tr.string(Order.TRACK_SHIPMENT),
            onPress: () => goToTrackOrder(group.trackingUrl),
            // This button is for the whole parcel. Its test id still needs the position of an order line, so it always
            // contains 0.
            id: format(testIds.TrackShipment, { index: 0 }),
          },
      ],
      lines: show(`shippingGroupIndex-${at}`, group.orderLineDetails, {
        buyAgain: true,
        startReturn: true,
        review: true,
      }),
    })),
    ...createFilledSections(getLineGroups(details, 'pickedupGroup'), (group, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [createDatedHeading(tr, Order.PICKED_UP_ON, group.groupDate, 'MMMM Do', testIds.PickupOn)],
      lines: show(`pickupGroupIndex-${at}`, group.orderLineDetails, {
        buyAgain: true,
        startReturn: true,
        review: true,
      }),
    })),
    ...createFilledSections(getLineGroups(details, 'returnGroup'), createReturnSectionBuilder(details, context, show)),
    cancelled.length > 0 && {
      key: 'cancelled',
      headings: [{ text: tr.string(Order.CANCELLED), id: testIds.Cancled }],
      lines: cancelled,
    },
  ];
}
