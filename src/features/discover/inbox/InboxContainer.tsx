import { navShowModal } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, FlatList, StyleSheet, Text, View } from '@/platform/ui';
import { dataUpdateStatus, useAppDispatch, useAppSelector } from '@/store';
import { requestContentCardsRefresh } from '@/store/marketing';
import { automation } from '@/ui/automation';
import { useScreenEvents } from '@/ui/screen';
import { trackInboxScreenView } from '../analytics';
import { InboxSwipeableItem } from './InboxSwipeableItem';
import { SectionHeader } from './SectionHeader';

/** With at least this many messages there is a link to all of them. */
const minMessagesForLink = 3;

type Props = {
  /** The screen that shows the inbox. */
  componentId: string;
  /**
   * The number of messages to show, starting with the latest. Without this number, all messages are shown, without a
   * title above them, because the screen already has one.
   */
  qty?: number;
};

function openInbox() {
  trackInboxScreenView();
  navShowModal({ name: 'InboxScreen' }).catch(() => {});
}

/** The member's messages, the latest first. */
export function InboxContainer({ componentId, qty }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const messages = useAppSelector(({ braze }) => braze.data.inbox);
  const isLoading = useAppSelector((state) => dataUpdateStatus(state, 'braze').hasPendingRequest);
  useScreenEvents(componentId, { didAppear: () => requestContentCardsRefresh(dispatch) });

  const visibleMessages = messages.toReversed().slice(0, qty);
  const isEmpty = visibleMessages.length === 0;
  if (!qty && !isEmpty)
    return (
      <FlatList
        testID={automation.id.ProfileScreen.InboxItemList}
        data={visibleMessages}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => <InboxSwipeableItem message={item} index={index} />}
        contentContainerStyle={styles.whole}
      />
    );
  return (
    <View testID={automation.id.ProfileScreen.InboxItemList} style={styles.list}>
      <View style={styles.header}>
        <SectionHeader
          leftText={tr.string(trKeys.Profile.INBOX)}
          rightText={messages.length >= minMessagesForLink ? tr.string(trKeys.Common.VIEW_ALL) : undefined}
          onDebouncedPress={openInbox}
          leftAutomationId={automation.id.InboxComponent.InboxSectionHeader}
          rightAutomationId={automation.id.InboxComponent.InboxViewAllLink}
        />
        {isLoading && <ActivityIndicator size={15} color={palette.accessibleGrey} style={styles.spinner} />}
      </View>
      {isEmpty && (
        <Text testID={automation.id.ProfileScreen.EmptyInboxMessage} style={typography.paragraph}>
          {tr.string(trKeys.Profile.INBOX_EMPTY)}
        </Text>
      )}
      {visibleMessages.map((message, index) => (
        <InboxSwipeableItem key={message.id} message={message} index={index} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { marginVertical: 36, marginHorizontal: 16 },
  whole: { paddingBottom: 36 },
  header: { flexDirection: 'row' },
  spinner: { alignSelf: 'flex-start', marginLeft: 10 },
});
