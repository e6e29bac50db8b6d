import { useEffect, useEffectEvent } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { brightness } from '@/platform/brightness';
import { appState } from '@/platform/device';

/** Sets the screen to full brightness. Resolves to the previous level. */
async function startQRCodeSession(): Promise<number> {
  const level = await brightness.get();
  brightness.set(1);
  return level;
}

const endQRCodeSession = (level: number): void => brightness.set(level);

/** Keeps the screen bright for the scanner while the calling component is mounted. */
export function useFullBrightness(devNote: string): void {
  const report = useEffectEvent((error: unknown) => createAndLogVellsError({ error, devNote }));
  useEffect(() => {
    // The phone may report the previous level only after the component has unmounted, so `end` waits for it.
    const session = startQRCodeSession();
    session.catch((error: unknown) => report(error));
    const end = () => void session.then(endQRCodeSession, ignore);
    // On an iPhone the brightness applies to all apps, so the previous level is restored while this app is in the
    // background.
    const sub = appState.onChange((status) => {
      if (status === 'active') void session.then(() => brightness.set(1), ignore);
      else end();
    });
    return () => {
      sub.remove();
      end();
    };
  }, []);
}
