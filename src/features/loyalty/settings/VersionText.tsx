import { useState } from 'react';
import { navShowModal } from '@/core/navigation';
import { env } from '@/env';
import { Text } from '@/platform/ui';
import { SettingsStyles } from '@/ui/controls';

const openDebugging = () => void navShowModal({ name: 'DebuggingHelpersScreen' }).catch(() => {});

/**
 * Returns a handler for taps. It calls `onDone` after the wanted number of taps, with less than half a second between
 * them.
 */
function createTapCounter(requiredTaps: number, onDone: () => void) {
  let count = 0;
  let last = 0;
  return () => {
    const now = performance.now();
    count = now - last < 500 ? count + 1 : 1;
    last = now;
    if (count === requiredTaps) onDone();
  };
}

/**
 * The version of the app, which customer service asks for. Five quick taps open a screen with ids that customer service
 * may also need.
 */
export function VersionText() {
  const [tap] = useState(() => createTapCounter(5, openDebugging));
  return (
    <Text style={SettingsStyles.versionText} onPress={tap}>
      {`Vell's Mobile App Version ${env.app.version}`}
    </Text>
  );
}
