let running = 0;
const waiting: (() => void)[] = [];

/**
 * Call it when a transition between screens begins, and call the returned function when the transition ends.
 * `afterInteractions` waits until then.
 */
export function beginInteraction(): () => void {
  let open = true;
  running += 1;
  return () => {
    if (!open) return;
    open = false;
    running -= 1;
    if (running === 0) for (const go of waiting.splice(0)) go();
  };
}

/**
 * Resolves when no transition is running. Waits one tick first, because the calling code may still begin a transition.
 */
export async function afterInteractions(): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve));
  if (running > 0) await new Promise<void>((go) => waiting.push(go));
}
