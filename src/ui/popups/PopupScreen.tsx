import { type ComponentType, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { backKey } from '@/platform/events';
import { navigation, type Options, type ScreenProps } from '@/platform/navigation';
import { Animated, AnimatedView, animations, keyboard, SafeAreaView, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CloseButton, Touchable, useDebouncedPress } from '@/ui/controls';
import type { CloseResult, Dismiss } from './contents';
import { createPopupControl, PopupControlContext } from './popupControl';
import { showConfirmPopup } from './popups';
import type { PopupOptions } from './showPopup';

type Props = ScreenProps &
  PopupOptions & {
    Content?: ComponentType<object>;
    contentProps?: object;
    /**
     * Called after the popup has closed, no matter how it was closed. If the content calls `dismiss` after that, this
     * is called again.
     */
    onModalClosed?: (result: CloseResult) => void;
    onModalReady?: (dismiss: Dismiss) => void;
  };

export const popupScreenOptions = ({ popupTitle, spokenTitle = popupTitle }: PopupOptions & ScreenProps): Options => ({
  // The popup draws its own title. This one only names the dialog for screen readers.
  topBar: { visible: false, title: { text: spokenTitle } },
  modalPresentationStyle: 'overCurrentContext',
  layout: { componentBackgroundColor: 'transparent' },
  animations: { showModal: { enabled: false }, dismissModal: { enabled: false } },
});

/** The screen that shows every popup: a panel at the bottom of the screen, with the popup's content in it. */
export function PopupScreen(props: Props) {
  const { componentId, Content, contentProps, showCancelButton = false, cancelOnBackPressed = false } = props;
  const tr = useTr();
  const [isVisible, setIsVisible] = useState(true);
  const [frame] = useState(() => createPopupControl(componentId));
  const [dimming] = useState(() => new Animated.Value(0));
  const result = useRef<CloseResult>(undefined);
  const isAsking = useRef(false);
  const isGone = useRef(false);

  const reportResult = () => props.onModalClosed?.(result.current ?? { completed: false });
  const dismiss: Dismiss = (next) => {
    // A completed result, such as a placed order, is final: a later cancel does not replace it.
    if (!result.current?.completed || next.completed) result.current = next;
    frame.release();
    if (isGone.current) reportResult();
    else setIsVisible(false);
  };

  async function cancel() {
    if (frame.isKeptOpen() || result.current || isAsking.current) return;
    if (props.cancelNeedConfirm) {
      keyboard.dismiss();
      isAsking.current = true;
      const message = props.cancelConfirmMessage || tr.string(trKeys.Common.CONFIRM_CANCEL_DEFAULT);
      const isConfirmed = await showConfirmPopup({ message });
      isAsking.current = false;
      if (!isConfirmed || frame.isKeptOpen() || result.current) return;
    }
    dismiss({ completed: false });
  }

  // Ignores a quick second press of the back key. It would also leave the previous step and lose everything typed
  // there.
  const pressBack = useDebouncedPress(() => {
    // In a popup with several steps, such as the checkout, the back key leads to the previous step. It closes the popup
    // only in the first step.
    if (!frame.goToPreviousStep()) void cancel();
  });
  useEffect(() => {
    const sub = backKey.on(() => {
      pressBack();
      return true;
    });
    return () => sub.remove();
  }, [pressBack]);
  const leave = useEffectEvent(() => {
    isGone.current = true;
    // A popup that is kept open is still placing an order, but a new root screen removes it all the same. In this case,
    // `dismiss` calls `reportResult` when the order is placed.
    if (!frame.isKeptOpen()) reportResult();
  });
  // This is a layout effect, so that `leave` runs before the clean-up of `useKeepPopupOpen`, after which `isKeptOpen`
  // always returns false.
  useLayoutEffect(() => () => leave(), []);

  useEffect(() => {
    Animated.timing(dimming, { toValue: isVisible ? 1 : 0, duration: 300, useNativeDriver: true }).start();
  }, [dimming, isVisible]);

  function moved() {
    if (isVisible) props.onModalReady?.(dismiss);
    else navigation.dismissModal(componentId).catch(() => {});
  }

  return (
    <View style={styles.screen}>
      <Animated.View style={[StyleSheet.absoluteFill, styles.dimming, { opacity: dimming }]} />
      <Touchable
        role="button"
        aria-label={tr.string(trKeys.Common.GO_BACK)}
        disabled={!cancelOnBackPressed}
        ignoresStrayTaps
        style={styles.backdrop}
        // Shoppers tap beside a field to close the keyboard. That must not close the popup and lose the text.
        onPress={() => (frame.hasUnsavedText() ? keyboard.dismiss() : cancel())}
      />
      <AnimatedView
        {...(isVisible ? animations.slideInUp : animations.slideOutDown)}
        // While the popup is closing, a tap must not reach its buttons, for example the one that places the order.
        style={[styles.sheet, !isVisible && styles.leaving]}
        onAnimationEnd={moved}
      >
        {showCancelButton && <TopRow {...props} onCancel={cancel} />}
        <PopupControlContext value={frame}>
          <View style={styles.content}>{Content && <Content {...contentProps} {...{ dismiss }} />}</View>
        </PopupControlContext>
        <SafeAreaView edges={['bottom']} />
      </AnimatedView>
    </View>
  );
}

function TopRow({ popupTitle, rightElements = [], onCancel }: PopupOptions & { onCancel: () => void }) {
  return (
    <View style={styles.topRow}>
      <CloseButton automationId={automation.id.PopUpModal.CloseButton} onDebouncedPress={onCancel} />
      {popupTitle && (
        <Text role="heading" style={styles.title}>
          {popupTitle}
        </Text>
      )}
      {rightElements.map(({ key, text, automationId, onPress }) => (
        <Touchable key={key} role="button" testID={automationId} hitSlop={12} style={styles.right} onPress={onPress}>
          <Text style={styles.rightText}>{text}</Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  dimming: { backgroundColor: palette.black80 },
  backdrop: { flex: 1 },
  sheet: { maxHeight: '90%', flexShrink: 1, backgroundColor: palette.white },
  leaving: { pointerEvents: 'none' },
  content: { flexShrink: 1 },
  topRow: { flexDirection: 'row', alignItems: 'center', minHeight: 48 },
  /** The margin is as wide as the close button on the other side, so that the title is centred. */
  title: { ...typography.metaBold, flex: 1, marginVertical: 8, marginRight: 44, textAlign: 'center' },
  right: { marginLeft: 'auto', marginRight: 24 },
  rightText: { ...typography.meta, fontSize: 12 },
});
