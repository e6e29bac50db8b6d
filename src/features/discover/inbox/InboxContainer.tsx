import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, StyleSheet, Text, View } from '@/platform/ui';
import { dataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { requestContentCardsRefresh } from '@/store/marketing';
import { automation } from '@/ui/automation';
import { useScreenEvents } from '@/ui/screen';
import { trackInboxScreenView } from '../analytics';
import { InboxSwipeableItem } from './InboxSwipeableItem';
import { SectionHeader } from './SectionHeader';

/** From so many messages on there is a way to all of them. */
const manyMessages = 3;

type Props = {
  /** The screen on which they stand. */
  componentId: string;
  /** Only the latest. */
  qty?: number;
  /** On a screen of their own, which has a title. */
  hideHeader?: boolean;
  noMargins?: boolean;
};

function openInbox() {
  trackInboxScreenView();
  navShowModal({ name: 'InboxScreen' }).catch(() => {});
}

/** What the shop has written to the member, the latest first. */
export function InboxContainer({ componentId, qty, hideHeader = false, noMargins = false }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const messages = useAppSelector(({ braze }) => braze.data.inbox);
  const isLoading = useAppSelector((state) => dataUpdateStatus(state, 'braze').hasPendingRequest);
  useScreenEvents(componentId, { didAppear: () => requestContentCardsRefresh(dispatch) });

  const shown = messages.toReversed().slice(0, qty || undefined);
  const isEmpty = shown.length === 0;
  return (
    <View
      testID={automation.id.ProfileScreen.InboxItemList}
      style={[styles.list, noMargins && !isEmpty && styles.bare]}
    >
      {(!hideHeader || isEmpty) && (
        <View style={styles.header}>
          <SectionHeader
            leftText={tr.string(trKeys.Profile.INBOX)}
            rightText={messages.length >= manyMessages ? tr.string(trKeys.Common.VIEW_ALL) : undefined}
            onDebouncedPress={openInbox}
            leftAutomationId={automation.id.InboxComponent.InboxSectionHeader}
            rightAutomationId={automation.id.InboxComponent.InboxViewAllLink}
          />
          {isLoading && <ActivityIndicator size={15} color={palette.accessibleGrey} style={styles.spinner} />}
        </View>
      )}
      {isEmpty && (
        <Text testID={automation.id.ProfileScreen.EmptyInboxMessage} style={typography.paragraph}>
          {tr.string(trKeys.Profile.INBOX_EMPTY)}
        </Text>
      )}
      {shown.map((message, index) => (
        <InboxSwipeableItem key={message.id} message={message} index={index} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { marginVertical: 36, marginHorizontal: 16 },
  bare: { marginTop: 0, marginHorizontal: 0 },
  header: { flexDirection: 'row' },
  spinner: { alignSelf: 'flex-start', marginLeft: 10 },
});
