import { useEffect, useEffectEvent } from 'react';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { brightness } from '@/platform/brightness';
import { appState } from '@/platform/device';

/** Makes the screen as bright as it gets. Resolves with how bright it was. */
async function startQRCodeSession(): Promise<number> {
  const level = await brightness.get();
  brightness.set(1);
  return level;
}

const endQRCodeSession = (level: number): void => brightness.set(level);

/** Keeps the screen bright for the scanner as long as the caller is shown. */
export function useFullBrightness(devNote: string): void {
  const report = useEffectEvent((error: unknown) => createAndLogVellsError({ error, devNote }));
  useEffect(() => {
    // The phone may answer only after the person has left.
    const session = startQRCodeSession();
    session.catch((error: unknown) => report(error));
    const end = () => void session.then(endQRCodeSession, ignore);
    // On an iPhone the brightness is that of all apps.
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
