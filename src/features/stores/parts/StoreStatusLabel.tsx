import { extractTodayFromWeekOpeningHours, formatStoreHours, getStoreOpenInfo } from '@/commerce/stores/hours';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import type { FoundStore } from '@/records/store';

type Props = {
  store: Partial<FoundStore>;
  /** Adds the day to the time when the store opens next. */
  withDay?: boolean;
  /** For an open store, shows all hours of the day instead of only the closing time. */
  withHours?: boolean;
  /** The colour of the whole line. By default, "Open" is green, which is too pale for a grey background. */
  color?: string;
  /**
   * `open` and `closed` are the test ids of the words "Open" and "Closed". `hours` and `opensAt` are the test ids of
   * the whole line.
   */
  ids?: Partial<Record<'open' | 'hours' | 'closed' | 'opensAt', string>>;
};

/** Whether a store is open now, and when it closes or opens next. */
export function StoreStatusLabel({ store, withDay, withHours = false, color, ids }: Props) {
  const tr = useTr();
  const { OPEN, CLOSED } = trKeys.StoreDetails;
  const week = store.hrsOfOperation;
  const today = extractTodayFromWeekOpeningHours(week);
  const isOpen = today?.isOpen === true;
  const info = isOpen && withHours ? formatStoreHours(tr, today.hours) : getStoreOpenInfo(tr, week, withDay);
  return (
    <Text style={[styles.info, color && { color }]} testID={isOpen ? ids?.hours : ids?.opensAt}>
      <Text
        style={[isOpen ? styles.open : styles.closed, color && { color }]}
        testID={isOpen ? ids?.open : ids?.closed}
      >
        {tr.string(isOpen ? OPEN : CLOSED)}
      </Text>
      {Boolean(info) && ` ${info}`}
    </Text>
  );
}

const styles = StyleSheet.create({
  info: typography.info,
  open: { ...typography.metaBold, color: palette.darkGreen },
  closed: { ...typography.metaBold, color: palette.black },
});
