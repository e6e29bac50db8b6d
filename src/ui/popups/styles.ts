import { palette, typography } from '@/design/theme';
import { StyleSheet } from '@/platform/ui';

const headerStyle = { justifyContent: 'center', borderBottomWidth: 1, borderBottomColor: palette.rulerGrey } as const;

/** Styles for popups that show a message and buttons. */
export const ConfirmPopupStyles = StyleSheet.create({
  messageContainer: { ...headerStyle, minHeight: 72, paddingVertical: 12, paddingHorizontal: 24 },
  messageContainerWithX: {
    ...headerStyle,
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 12,
    paddingHorizontal: 44,
  },
  messageSubtitleContainer: { ...headerStyle, minHeight: 110, marginHorizontal: 27 },
  closeIcon: { position: 'absolute', left: 6, top: 12 },
  message: { ...typography.header4, textAlign: 'center' },
  subMessage: { ...typography.meta, marginTop: 12, textAlign: 'center' },
  description: { flexGrow: 0, flexShrink: 1, marginTop: 24 },
  descriptionContainer: { marginHorizontal: 32 },
  descriptionText: { ...typography.meta, textAlign: 'center' },
  descriptionTextBold: { ...typography.metaBold, textAlign: 'center' },
  buttons: { padding: 24, gap: 16 },
});
