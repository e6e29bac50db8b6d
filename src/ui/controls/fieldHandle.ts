/** The functions of a field that a form calls. Text inputs have all of them. */
export type FieldHandle = {
  focus?(): void;
  blur?(): void;
  /**
   * Only fields that need space below them have this function: text inputs, because of the keyboard, and fields that
   * open a list. The form scrolls to them when they get the focus.
   */
  isFocused?(): boolean;
  measureLayout?(
    relativeTo: never,
    onSuccess: (x: number, y: number, width: number, height: number) => void,
    onFail?: () => void,
  ): void;
};
