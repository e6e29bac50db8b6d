import { createContext } from 'react';
import { ignore } from '@/core/ignore';
import type { FieldHandle } from '@/ui/controls';

export type FieldRef = { readonly current: FieldHandle | null };

type Focus = { focusedFieldIndex: number; focusedFieldName: string | null };

export type FormNavigation = Focus & {
  keyboardShown: boolean;
  keyboardHeight: number;
  /** Id of the toolbar above the keyboard. */
  inputAccessoryViewID: string;
  fieldCount: number;
  /**
   * Changes whenever a field is added or removed. All fields then register again, from the top to the bottom of the
   * screen.
   */
  round: number;
  fieldsChanged(): void;
  addFieldRef(name: string, field: FieldRef): void;
  removeFieldRef(name: string): void;
  setFocusedFieldIndex(name: string, blurPrevious?: boolean): void;
  first(): void;
  firstError(): void;
  goto(name: string): void;
  next(): void;
  prev(): void;
  isFirst(name: string): boolean;
  isLast(name: string): boolean;
};

const returnFalse = () => false;

export const FormNavContext = createContext<FormNavigation>({
  keyboardShown: false,
  keyboardHeight: 0,
  inputAccessoryViewID: '',
  focusedFieldIndex: -1,
  focusedFieldName: null,
  fieldCount: 0,
  round: 0,
  fieldsChanged: ignore,
  addFieldRef: ignore,
  removeFieldRef: ignore,
  setFocusedFieldIndex: ignore,
  first: ignore,
  firstError: ignore,
  goto: ignore,
  next: ignore,
  prev: ignore,
  isFirst: returnFalse,
  isLast: returnFalse,
});

export type FieldSequence = { readonly names: readonly string[]; readonly focused: string | null };
export const emptyFieldSequence: FieldSequence = { names: [], focused: null };

/**
 * Manages the fields of one form while it is mounted. `onChange` is called when their sequence or the focused field
 * changes.
 */
export function createFieldRegistry(onChange: (order: FieldSequence) => void) {
  const fields = new Map<string, FieldRef>();
  let order = emptyFieldSequence;
  let showRefused = () => {};
  const change = (next: Partial<FieldSequence>) => {
    order = { ...order, ...next };
    onChange(order);
  };
  const focus = (name: string | undefined) => {
    if (name !== undefined) fields.get(name)?.current?.focus?.();
  };
  const position = () => order.names.indexOf(order.focused ?? '');

  return {
    addFieldRef: (name: string, field: FieldRef) => void fields.set(name, field),
    removeFieldRef: (name: string) => void fields.delete(name),
    get: (name: string | null) => (name === null ? undefined : (fields.get(name)?.current ?? undefined)),
    /** Updates the sequence of the fields after they have registered again. */
    applyOrder() {
      const names = [...fields.keys()];
      if (names.join() === order.names.join()) return;
      change({ names, focused: names.find((name) => name === order.focused) ?? null });
    },
    setFocusedFieldIndex(name: string, blurPrevious = false) {
      if (name === order.focused) return;
      if (blurPrevious && order.focused !== null) fields.get(order.focused)?.current?.blur?.();
      change({ focused: order.names.includes(name) ? name : null });
    },
    first: () => focus(order.names[0]),
    goto: focus,
    next: () => focus(order.names[position() + 1]),
    prev: () => focus(order.names[position() - 1]),
    /**
     * Scrolls to the first invalid field. Stays the same function while the form is mounted, because a new one would
     * redraw every field after each typed letter.
     */
    firstError: () => showRefused(),
    onFirstError(show: () => void) {
      showRefused = show;
    },
    firstOf: (errors: object) => order.names.find((name) => name in errors),
  };
}
