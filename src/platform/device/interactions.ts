let running = 0;
const waiting: (() => void)[] = [];

/** Keeps `afterInteractions` waiting until the returned function is called. For transitions between screens. */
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

/** Resolves when no transition is running. Waits one tick first, because the code that runs now may still begin one. */
export async function afterInteractions(): Promise<void> {
  await new Promise((resolve) => setTimeout(resolve));
  if (running > 0) await new Promise<void>((go) => waiting.push(go));
}
