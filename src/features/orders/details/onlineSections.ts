import groupBy from 'lodash/groupBy';
import { trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { groupsIn, linesIn } from '../model/history';
import type { OrderRow, Stage } from '../model/records';
import { isAhead, isOrderHistoryForEGC, shipsBy } from '../model/texts';
import { goToTrackOrder, showCode } from '../open';
import type { ConditionalList } from '../parts/conditionalList';
import { dated, filledSections, numbered } from './headings';
import { linesOf, type Surroundings } from './onlineLines';
import type { Section } from './page';
import { returnSection } from './returnSection';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/** The lines of an online order, grouped by status. Those that are ready for pickup come first. */
export function onlineSections(row: OrderRow, around: Surroundings): ConditionalList<Section> {
  const { tr } = around;
  const { orderDetails: details = {}, orderLineItems } = row;
  const { code } = details;
  const show = linesOf(row, around);
  const showAll = (stage: Stage, key: string) =>
    groupsIn(details, stage).flatMap(({ orderLineDetails }, at) =>
      show(`${key}-${at}`, orderLineDetails, { again: true }),
    );
  const ready = showAll('readyForPickupGroup', 'readyForPickupGroupIndex');
  const waiting = linesIn(details, 'processingGroup');
  const cancelled = showAll('cancelledGroup', 'cancelledGroupIndex');
  const ahead = Object.entries(groupBy(waiting.filter(isAhead), ({ estimatedShipDate = '' }) => estimatedShipDate));
  const processing = waiting.filter((line) => !isAhead(line));
  return [
    ready.length > 0 && {
      key: 'readyForPickup',
      headings: [{ text: tr.string(Order.READY_FOR_PICK_UP), id: ids.ReadyForPickup }],
      buttons: [
        code !== undefined && {
          label: tr.string(Order.TAP_AND_SCAN),
          onPress: () => showCode(code),
          id: ids.TapAndScan,
        },
      ],
      lines: ready,
    },
    ...ahead.map(([estimatedShipDate, lines], at) => ({
      key: `ahead-${estimatedShipDate}`,
      headings: [{ text: shipsBy(tr, { estimatedShipDate }), id: ids.ShipsByDate }],
      lines: show(`processingGroupIndex-${at}`, lines),
    })),
    processing.length > 0 && {
      key: 'processing',
      headings: [{ text: tr.string(Order.PROCESSING), id: ids.Processing }],
      lines: show('processingGroupIndex', processing),
    },
    ...filledSections(groupsIn(details, 'shippingGroup'), (group, at, total) => ({
      key: `shippingGroupIndex-${at}`,
      id: format(ids.TrackingStatus, { index: at }),
      headings: [
        numbered(tr, Order.SHIPMENT_NUMBER, at, total, ids.ShipmentNumber),
        dated(tr, Order.SHIPPED_ON, group.groupDate, 'MMMM DD', ids.ShippedOn),
      ],
      buttons: [
        Boolean(group.trackingUrl) &&
          !isOrderHistoryForEGC(orderLineItems) && {
            label: tr.string(Order.TRACK_SHIPMENT),
            onPress: () => goToTrackOrder(group.trackingUrl),
            // This id always contains 0, because the button counts as part of the first line.
            id: format(ids.TrackShipment, { index: 0 }),
          },
      ],
      lines: show(`shippingGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...filledSections(groupsIn(details, 'pickedupGroup'), (group, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [dated(tr, Order.PICKED_UP_ON, group.groupDate, 'MMMM Do', ids.PickupOn)],
      lines: show(`pickupGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...filledSections(groupsIn(details, 'returnGroup'), returnSection(details, around, show)),
    cancelled.length > 0 && {
      key: 'cancelled',
      headings: [{ text: tr.string(Order.CANCELLED), id: ids.Cancled }],
      lines: cancelled,
    },
  ];
}
