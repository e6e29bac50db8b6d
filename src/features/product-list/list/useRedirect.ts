import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { navPush } from '@/core/navigation';
import { device } from '@/platform/device';
import { events } from '@/platform/events';
import { navigation } from '@/platform/navigation';
import { useScreenEvents } from '@/ui/screen';
import { getRedirectTarget, isValidLink } from '../model/redirects';

/**
 * The name of the event that a screen sends after a search has redirected to it. `isSuccess` in the event is true if
 * the screen has loaded, and false if it could not be loaded.
 */
export const REDIRECT_LINK = 'redirect';

const closeScreen = (componentId: string) => navigation.pop(componentId).catch(ignore);

type Progress = 'running' | 'succeeded' | 'failed';

/** Opens the page that the shop wants to show instead of the search results. */
export function useRedirect(componentId: string) {
  const [progress, setProgress] = useState<Progress>();

  useEffect(() => {
    if (progress !== 'running') return;
    const sub = events.on(REDIRECT_LINK, (result) =>
      setProgress((result as { isSuccess: boolean }).isSuccess ? 'succeeded' : 'failed'),
    );
    return () => sub.remove();
  }, [progress]);

  // After a redirect, the search screen is empty, so it is closed: immediately on iOS, and on Android when the shopper
  // goes back to it.
  useEffect(() => {
    if (progress === 'succeeded' && device.os === 'ios') void closeScreen(componentId);
  }, [progress, componentId]);
  useScreenEvents(componentId, {
    didAppear() {
      if (progress === 'succeeded') void closeScreen(componentId);
    },
  });

  /**
   * Called by the screen to which the search redirects, if that screen cannot be loaded or the shopper presses "Back"
   * there.
   */
  const onFinished = async (isError: boolean, targetId: string) => {
    if (!isError) await closeScreen(componentId);
    await closeScreen(targetId);
  };

  const follow = (path?: string) => {
    if (!path || !isValidLink(path)) return;
    const { name, reports, passProps } = getRedirectTarget(path);
    setProgress('running');
    navPush(componentId, {
      name,
      passProps: reports ? { ...passProps, fromRedirect: true, onFinished } : passProps,
    }).then(
      () => {
        if (!reports) setProgress('succeeded');
      },
      () => setProgress('failed'),
    );
  };

  return { progress, follow };
}

/**
 * The product list and the product page call this hook, because a search can redirect to them. It returns a function
 * that reports to the search screen whether the screen has loaded.
 */
export function useRedirectReport({
  componentId,
  fromRedirect = false,
  onFinished,
}: {
  componentId: string;
  fromRedirect?: boolean;
  onFinished?: (isError: boolean, componentId: string) => void;
}) {
  useEffect(() => {
    if (!onFinished) return;
    const sub = events.on('BackButtonPress', (press) => {
      if ((press as { componentId: string }).componentId === componentId) onFinished(false, componentId);
    });
    return () => sub.remove();
  }, [componentId, onFinished]);

  return (isSuccess: boolean) => {
    if (!fromRedirect) return;
    events.emit(REDIRECT_LINK, { isSuccess });
    if (!isSuccess) onFinished?.(true, componentId);
  };
}
