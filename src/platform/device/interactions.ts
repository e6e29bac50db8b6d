let runningTransitionCount = 0;
const waitingCallbacks: (() => void)[] = [];

/**
 * Marks the start of a transition between screens. Call the returned function when the transition ends.
 * `afterInteractions` waits until then.
 */
export function beginInteraction(): () => void {
  let open = true;
  runningTransitionCount += 1;
  return () => {
    if (!open) return;
    open = false;
    runningTransitionCount -= 1;
    if (runningTransitionCount === 0) for (const callback of waitingCallbacks.splice(0)) callback();
  };
}

/**
 * Resolves when no transition is running. Waits one tick first, because the calling code may still begin a transition.
 */
export async function afterInteractions(): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve));
  if (runningTransitionCount > 0) await new Promise<void>((callback) => waitingCallbacks.push(callback));
}
