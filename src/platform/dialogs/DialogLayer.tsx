import { useSyncExternalStore } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Modal } from '@/platform/ui/Modal';
import { type Dialog, type DialogButton, dialogQueue } from './dialogQueue';

export const useDialogs = () => useSyncExternalStore(dialogQueue.onChange, dialogQueue.list, dialogQueue.list);

/**
 * Presses the cancel button of the newest dialog. A dialog without a cancel button stays open. Returns false if no
 * dialog is open.
 */
export function pressDialogBack(): boolean {
  const dialog = dialogQueue.list().at(-1);
  if (!dialog) return false;
  const cancel = dialog.buttons.find(({ style }) => style === 'cancel');
  if (cancel) dialogQueue.press(dialog, cancel);
  return true;
}

/** Shows the newest dialog above everything else. */
export function DialogLayer({ dialogs }: { dialogs: readonly Dialog[] }) {
  const dialog = dialogs.at(-1);
  if (!dialog) return null;
  const { title, message, buttons } = dialog;
  return (
    // Open modals are above every normal view, so the dialog must be a modal as well.
    <Modal transparent aria-label={title} onRequestClose={() => void pressDialogBack()}>
      <View style={styles.backdrop}>
        <View key={dialogs.length} role="alertdialog" aria-label={title} style={styles.card}>
          <ScrollView contentContainerStyle={styles.words}>
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
            {Boolean(message) && <Text style={styles.message}>{message}</Text>}
          </ScrollView>
          {buttons.map((button, at) => (
            <AnswerButton
              key={button.text}
              button={button}
              isFirst={at === 0}
              onPress={() => dialogQueue.press(dialog, button)}
            />
          ))}
        </View>
      </View>
    </Modal>
  );
}

type AnswerButtonProps = { button: DialogButton; isFirst: boolean; onPress: () => void };

function AnswerButton({ button: { text, style }, isFirst, onPress }: AnswerButtonProps) {
  // In browsers, moves the focus to the dialog's first button.
  const takeFocus = isFirst ? (view: { focus(): void } | null) => view?.focus() : undefined;
  return (
    <Pressable ref={takeFocus} role="button" style={styles.button} onPress={onPress}>
      <Text style={[styles.label, style === 'destructive' && styles.destructive, style === 'cancel' && styles.cancel]}>
        {text}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: '#00000080',
  },
  card: {
    width: '100%',
    maxWidth: 340,
    maxHeight: '100%',
    overflow: 'hidden',
    borderRadius: 14,
    backgroundColor: '#FFFFFF',
  },
  words: { padding: 24, gap: 8 },
  title: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: '#333333' },
  message: { fontSize: 15, lineHeight: 21, textAlign: 'center', color: '#333333' },
  button: {
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: '#D9D9D9',
  },
  label: { fontSize: 16, fontWeight: '600', textAlign: 'center', color: '#333333' },
  cancel: { fontWeight: '400' },
  destructive: { color: '#C41230' },
});
