/** What a form can do with a field. Inputs of the kit offer all of it themselves. */
export type FieldHandle = {
  focus?(): void;
  blur?(): void;
  /** Only what needs room below it has it: inputs above the keyboard, and lines under which a list opens. */
  isFocused?(): boolean;
  measureLayout?(
    relativeTo: never,
    onSuccess: (x: number, y: number, width: number, height: number) => void,
    onFail?: () => void,
  ): void;
};
