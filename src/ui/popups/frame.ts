import { createContext, use, useEffect } from 'react';
import { navigation } from '@/platform/navigation';

/** What a content asks of the popup around it, for as long as the popup is open. */
export function createFrame(componentId: string) {
  let holders = 0;
  let writers = 0;
  let isOver = false;
  let step: string | undefined;
  let leave: (() => unknown) | undefined;
  const isKeptOpen = () => holders > 0 && !isOver;
  // Links and other screens close popups as well.
  const tell = () => navigation.mergeOptions(componentId, { staysOpen: isKeptOpen() });
  return {
    isKeptOpen,
    /** Until the function it returns is called. Several may ask for it at the same time. */
    keepOpen() {
      holders += 1;
      tell();
      return () => {
        holders -= 1;
        tell();
      };
    },
    /** Whether something stands in it that was typed and would go with it. */
    isWrittenIn: () => writers > 0,
    /** Until the function it returns is called. */
    holdText() {
      writers += 1;
      return () => {
        writers -= 1;
      };
    },
    /** The content has given its answer; nothing holds the popup any longer. */
    release() {
      isOver = true;
      tell();
    },
    /** Names the dialog after the step it shows, and tells whether that took the place of another one. */
    enter(title: string) {
      const isReplacing = step !== undefined && step !== title;
      step = title;
      navigation.mergeOptions(componentId, { topBar: { title: { text: title } } });
      return isReplacing;
    },
    /** How the step in view is left for the one before, until the function it returns is called. */
    leaveBy(way: () => unknown) {
      leave = way;
      return () => {
        if (leave === way) leave = undefined;
      };
    },
    /** Whether there was a step to leave. */
    leaveStep() {
      const way = leave;
      way?.();
      return way !== undefined;
    },
  };
}

type Frame = Pick<ReturnType<typeof createFrame>, 'keepOpen' | 'holdText' | 'enter' | 'leaveBy'>;

const nothing = () => {};
export const FrameContext = createContext<Frame>({
  keepOpen: () => nothing,
  holdText: () => nothing,
  enter: () => false,
  leaveBy: () => nothing,
});

/** While this holds, nothing closes the popup around the component: an order may be on its way. */
export function useKeepPopupOpen(isKept: boolean): void {
  const { keepOpen } = use(FrameContext);
  useEffect(() => (isKept ? keepOpen() : undefined), [keepOpen, isKept]);
}

/** While this holds, no touch beside the popup around the component closes it: something was typed, and not saved. */
export function useUnsavedChanges(isTyped: boolean): void {
  const { holdText } = use(FrameContext);
  useEffect(() => (isTyped ? holdText() : undefined), [holdText, isTyped]);
}
