import { env } from '@/env';
import { type Properties, replay } from '@/platform/analytics';
import { mask } from '@/platform/stage';
import { NavigationService } from '../navigation';
import { getGlobalProperties } from '.';

let isReplayRunning = false;

/** Starts the session replay. Before this call, nothing is recorded. */
export function initializeStoryboard() {
  const { reportUrl, appId, isHybridMode, isInternalPolicy } = env.app.storyboard;
  replay.start({ reportUrl, appId, isHybridMode, isInternalPolicy });
  isReplayRunning = true;
}

export const reportEvent = ({ id, params }: { id: string; params: Properties }) =>
  replay.event(id, { ...mask(params), screenName: NavigationService.currentScreen });

export function setGlassboxUserInfo() {
  const { customer_user_id, customer_vell_id } = getGlobalProperties();
  reportEvent({ id: 'customer_user_id', params: { param: customer_user_id } });
  reportEvent({ id: 'customerid', params: { param: customer_vell_id } });
}

export function trackStoryboardScreen(name: string) {
  replay.endScreen();
  replay.startScreen(name);
}

export const trackStoryboardView = replay.view;
export const getStoryboardSessionId = replay.sessionId;

/** Returns a script that records a web page for the session replay, or an empty text if the replay has not started. */
export function webviewStoryboardScript() {
  if (!isReplayRunning) return '';
  const { reportUrl, jsDetectorScript } = env.app.storyboard;
  return `(function () {
  var head = document.getElementsByTagName('head')[0];
  if (!head) return;
  var script = document.createElement('script');
  script.id = '_cls_detector';
  script.setAttribute('data-clsconfig', ${JSON.stringify(`reportURI=${reportUrl}`)});
  script.src = ${JSON.stringify(jsDetectorScript)};
  head.appendChild(script);
})();`;
}
