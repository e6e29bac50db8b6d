/** What a form can do with a field. Inputs of the kit offer all of it themselves. */
export type FieldHandle = {
  focus?(): void;
  blur?(): void;
  /** Only inputs that are typed into have it. */
  isFocused?(): boolean;
  measureLayout?(
    relativeTo: never,
    onSuccess: (x: number, y: number, width: number, height: number) => void,
    onFail?: () => void,
  ): void;
};
