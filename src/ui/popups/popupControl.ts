import { createContext, use, useEffect } from 'react';
import { navigation } from '@/platform/navigation';

/** Lets the content of a popup control the popup around it while it is open. */
export function createPopupControl(componentId: string) {
  let holders = 0;
  let writers = 0;
  let isOver = false;
  let step: string | undefined;
  let backAction: (() => unknown) | undefined;
  const isKeptOpen = () => holders > 0 && !isOver;
  // Deep links and other screens can close popups, too, so the navigation must know which popups stay open.
  const updateNavigation = () => navigation.mergeOptions(componentId, { staysOpen: isKeptOpen() });
  return {
    isKeptOpen,
    /** Keeps the popup open until the returned function is called. Several components can do this at the same time. */
    keepOpen() {
      holders += 1;
      updateNavigation();
      return () => {
        holders -= 1;
        updateNavigation();
      };
    },
    /** True if closing the popup would lose text that was typed. */
    hasUnsavedText: () => writers > 0,
    /** Marks typed text as unsaved until the returned function is called. */
    markTextUnsaved() {
      writers += 1;
      return () => {
        writers -= 1;
      };
    },
    /** Called when the popup has its result. From then on, nothing keeps it open. */
    release() {
      isOver = true;
      updateNavigation();
    },
    /** Names the dialog after its current step. Returns true if this step replaces another one. */
    enter(title: string) {
      const isReplacing = step !== undefined && step !== title;
      step = title;
      navigation.mergeOptions(componentId, { topBar: { title: { text: title } } });
      return isReplacing;
    },
    /** Sets how the back key leaves the current step, until the returned function is called. */
    setBackAction(action: () => unknown) {
      backAction = action;
      return () => {
        if (backAction === action) backAction = undefined;
      };
    },
    /** Goes back to the previous step. Returns false if there is none. */
    goToPreviousStep() {
      const action = backAction;
      action?.();
      return action !== undefined;
    },
  };
}

type PopupControl = Pick<
  ReturnType<typeof createPopupControl>,
  'keepOpen' | 'markTextUnsaved' | 'enter' | 'setBackAction'
>;

const doNothing = () => {};
export const PopupControlContext = createContext<PopupControl>({
  keepOpen: () => doNothing,
  markTextUnsaved: () => doNothing,
  enter: () => false,
  setBackAction: () => doNothing,
});

/**
 * While `isKept` is true, the shopper cannot close the popup around the component, because an order may be in progress.
 */
export function useKeepPopupOpen(isKept: boolean): void {
  const { keepOpen } = use(PopupControlContext);
  useEffect(() => (isKept ? keepOpen() : undefined), [keepOpen, isKept]);
}

/** While `isTyped` is true, a tap beside the popup does not close it, because typed text would be lost. */
export function useUnsavedChanges(isTyped: boolean): void {
  const { markTextUnsaved } = use(PopupControlContext);
  useEffect(() => (isTyped ? markTextUnsaved() : undefined), [markTextUnsaved, isTyped]);
}
