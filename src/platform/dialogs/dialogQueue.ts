import { createListeners } from '@/platform/events';

export type DialogButton = { text: string; style?: 'default' | 'cancel' | 'destructive'; onPress?: () => void };
export type Dialog = { title: string; message?: string; buttons: DialogButton[] };

const changeListeners = createListeners<void>();
let dialogs: readonly Dialog[] = [];

function setDialogs(next: readonly Dialog[]) {
  dialogs = next;
  changeListeners.send();
}

/** The open dialogs, oldest first. The navigation host draws the newest one above everything else. */
export const dialogQueue = {
  list: () => dialogs,
  onChange(listener: () => void) {
    const { remove } = changeListeners.add(listener);
    return remove;
  },
  open(dialog: Dialog) {
    setDialogs([...dialogs, dialog]);
  },
  /** Closes the dialog before it calls `onPress`, which may open the next dialog. */
  press(dialog: Dialog, button: DialogButton) {
    if (!dialogs.includes(dialog)) return;
    setDialogs(dialogs.filter((each) => each !== dialog));
    button.onPress?.();
  },
};
