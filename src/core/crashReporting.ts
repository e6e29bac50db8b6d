import type { Settings } from '@/env';
import { crash } from '@/platform/analytics';
import { device } from '@/platform/device';
import { didAppearListener } from './navigation';

/** Starts crash reporting. Request bodies are not recorded, because they contain passwords, card numbers and PINs. */
export function initNewRelic(tokens: NonNullable<Settings['newRelic']>, appVersion: string) {
  crash.start(tokens[device.os], {
    crashReporting: true,
    networkRequests: true,
    networkErrors: true,
    requestBodies: false,
    logging: true,
  });
  crash.setAppVersion(appVersion);
  didAppearListener(crash.onDidAppear);
}

export const getNewRelicSessionId = crash.sessionId;
