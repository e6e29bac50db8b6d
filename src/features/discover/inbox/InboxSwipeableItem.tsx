import { useState } from 'react';
import { navShowModal, rememberScreen } from '@/core/navigation';
import { useSingleFlight } from '@/core/waiting';
import type { InboxMessage } from '@/data/contentCards';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch } from '@/store';
import { automation, format } from '@/ui/automation';
import { SwipeableRow, Touchable } from '@/ui/controls';
import { showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { trackInboxContentScreenView } from '../analytics';

/** A message in the list. It is grey until it has been read, and a swipe shows a button to delete it. */
export function InboxSwipeableItem({ message, index }: { message: InboxMessage; index: number }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isSwiped, setIsSwiped] = useState(false);
  const { id, title, subtitle, imageURL, viewed, extras } = message;
  const singleFlight = useSingleFlight<unknown>();

  async function openMessage() {
    const isSameScreen = rememberScreen();
    await chainActionCreators().braze.setReadMessage(dispatch, id);
    if (!extras.ctaURL || !isSameScreen()) return;
    trackInboxContentScreenView(title);
    navShowModal({ name: 'InboxItemScreen', passProps: { message } }).catch(() => {});
  }

  /** Ignores further taps until the message is marked as read, which may take a while. */
  const open = () => singleFlight(() => openMessage().catch(showErrorPopup));

  async function remove() {
    const isSure = await showConfirmPopup({
      message: tr.string(trKeys.Bag.CONFIRM_TO_REMOVE_SELECTED_ITEM),
      confirmText: tr.string(trKeys.Bag.REMOVE_SELECTED_ITEM),
    });
    setIsSwiped(false);
    if (isSure) await chainActionCreators().braze.deleteMessage(dispatch, id).catch(showErrorPopup);
  }

  return (
    <SwipeableRow isSwiped={isSwiped} onSwipe={() => setIsSwiped(!isSwiped)} onDelete={remove}>
      <View style={[styles.row, viewed && styles.read]}>
        {imageURL && (
          <Image
            source={{ uri: imageURL }}
            accessible={false}
            accessibilityIgnoresInvertColors
            style={styles.picture}
          />
        )}
        <Touchable
          role="link"
          // A message that is only a picture has no text, so it needs a label for screen readers.
          aria-label={title || subtitle ? undefined : tr.string(trKeys.Screens.InboxItemScreen)}
          testID={format(automation.id.InboxComponent.InboxMessageLink, { index })}
          style={styles.texts}
          onPress={open}
        >
          <Text style={[typography.header5, !isVka && styles.bold]}>{title}</Text>
          <Text numberOfLines={2} style={typography.meta}>
            {subtitle}
          </Text>
        </Touchable>
      </View>
    </SwipeableRow>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 28,
    minHeight: 144,
    padding: 24,
    borderBottomWidth: 1,
    borderBottomColor: palette.rulerGrey,
    backgroundColor: '#F0F0F0',
  },
  read: { backgroundColor: palette.white },
  picture: { width: 96, height: 96, backgroundColor: palette.skeletonGrey },
  texts: { flex: 1, minHeight: 96, justifyContent: 'center' },
  bold: { fontWeight: 'bold' },
});
