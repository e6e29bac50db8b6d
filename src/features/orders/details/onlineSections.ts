import groupBy from 'lodash/groupBy';
import { trKeys } from '@/i18n';
import { automation, format } from '@/ui/automation';
import { groupsIn, linesIn } from '../model/history';
import type { LineGroup, OrderRow, Stage } from '../model/records';
import { isAhead, pickedUpOn, shippedOn, shipsBy } from '../model/texts';
import { goToTrackOrder, showCode } from '../open';
import type { ConditionalList } from '../parts/conditionalList';
import { linesOf, type Surroundings } from './onlineLines';
import type { Section } from './page';
import { numbered, returnSection } from './returnSection';

const ids = automation.id.OrderHistoryDetailsOnline;
const { Order } = trKeys;

/** The lines of an order by where they are, from what waits for the shopper to what has gone. */
export function onlineSections(row: OrderRow, around: Surroundings): ConditionalList<Section> {
  const { tr } = around;
  const { orderDetails: details = {} } = row;
  const { code } = details;
  const show = linesOf(row, around);
  /** Numbers count also what has no lines. */
  const inStage = (stage: Stage, draw: (group: LineGroup, at: number, total: number) => Section) =>
    groupsIn(details, stage).map((group, at, { length }) =>
      group.orderLineDetails?.length ? draw(group, at, length) : undefined,
    );
  const ready = linesIn(details, 'readyForPickupGroup');
  const waiting = linesIn(details, 'processingGroup');
  const cancelled = linesIn(details, 'cancelledGroup');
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
      lines: show('readyForPickupGroupIndex', ready, { again: true }),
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
    ...inStage('shippingGroup', (group, at, total) => ({
      key: `shippingGroupIndex-${at}`,
      headings: [
        numbered(tr, Order.SHIPMENT_NUMBER, at, total),
        { text: shippedOn(tr, group), id: format(ids.TrackingStatus, { index: at }) },
      ],
      buttons: [
        Boolean(group.trackingUrl) && {
          label: tr.string(Order.TRACK_SHIPMENT),
          onPress: () => goToTrackOrder(group.trackingUrl),
          id: format(ids.TrackShipment, { index: at }),
        },
      ],
      lines: show(`shippingGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...inStage('pickedupGroup', (group, at) => ({
      key: `pickupGroupIndex-${at}`,
      headings: [{ text: pickedUpOn(tr, group) }],
      lines: show(`pickupGroupIndex-${at}`, group.orderLineDetails, { again: true, giveBack: true, review: true }),
    })),
    ...inStage('returnGroup', returnSection(details, around, show)),
    cancelled.length > 0 && {
      key: 'cancelled',
      headings: [{ text: tr.string(Order.CANCELLED), id: ids.Cancled }],
      lines: show('cancelledGroupIndex', cancelled, { again: true }),
    },
  ];
}
