import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { trackStoryboardView } from '@/core/analytics/replay';
import { sendNamedEvent } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { back } from '@/platform/events';
import { links } from '@/platform/links';
import { StyleSheet } from '@/platform/ui';
import { WebView, type WebViewHandle } from '@/platform/webview';
import { useAppSelector } from '@/store';
import { isForeignPage, isForPhone, isTrustedPage, isWebPage } from './addresses';
import { PageFailure } from './PageFailure';
import { hearPage, memberMessage } from './pageMessages';
import { entrance, pageScript } from './pageScripts';

type Props = {
  url?: string;
  /** Shown where there is no address. */
  html?: string;
  /** Run on the page's site once, before the page is there. */
  js?: string;
  /** The phone's back key goes back in the page's history. */
  enableBackButton?: boolean;
  /** What the page is told of the member after each load: "trackingId", "locationId" or both with a comma between. */
  postOnLoad?: string;
  successAnalytics?: () => void;
  onNavStateChange?: (event: { url: string }) => void;
  userUid?: string;
};

function openOutside({ url }: { url: string }) {
  if (isWebPage(url) || isForPhone(url)) links.open(url).catch(ignore);
}

/** The app's one browser: for the pages of the brand, and of those who work for it. */
export function WebViewWithActivityWrapper(props: Props) {
  const { url, html = '', js, enableBackButton = false, postOnLoad, onNavStateChange } = props;
  const view = useRef<WebViewHandle>(null);
  const [shownUrl, setShownUrl] = useState(url);
  /**
   * Whose page is on show. A foreign one counts as soon as the view goes there, one of ours only when it has loaded:
   * a foreign page could name an address of ours, never arrive there, and pass for it.
   */
  const [page, setPage] = useState(url);
  const currentPage = useRef(url);
  const isOurs = isTrustedPage(page);
  const script = pageScript(url, isOurs);

  useEffect(() => (isOurs ? trackStoryboardView(view.current) : undefined), [isOurs]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: pages that change their address without loading need it too
  useEffect(() => {
    const timer = setTimeout(() => view.current?.inject(script), isMerak ? 1000 : 300);
    return () => clearTimeout(timer);
  }, [script, shownUrl]);

  const register = useEffectEvent(() => {
    if (!enableBackButton) return;
    return back.on(() => {
      view.current?.back();
      return view.current !== null;
    });
  });
  useEffect(() => {
    const sub = register();
    return () => sub?.remove();
  }, []);

  function arrived(address: string) {
    currentPage.current = address;
    setPage(address);
  }

  function navigated(event: { url: string }) {
    if (isForPhone(event.url)) {
      links.open(event.url).catch(ignore);
      return;
    }
    if (isForeignPage(event.url)) arrived(event.url);
    if (onNavStateChange) onNavStateChange(event);
    else setShownUrl(event.url);
  }

  async function loaded(event: { url: string }) {
    arrived(event.url);
    props.successAnalytics?.();
    if (!postOnLoad || !isTrustedPage(event.url)) return;
    const message = await memberMessage(postOnLoad, props.userUid);
    // Finding the store takes its time, and the person may have left for another site.
    if (message && isTrustedPage(currentPage.current)) view.current?.post(message, new URL(event.url).origin);
  }

  function source() {
    if (!url || !isWebPage(url)) return { html };
    return js ? { html: entrance(url, js), baseUrl: url } : { uri: url };
  }

  return (
    <WebView
      ref={view}
      source={source()}
      style={styles.page}
      injectedScript={script}
      mayLocate={isOurs}
      activityIndicatorProps={{ size: 'large', color: palette.activityIndicatorGrey }}
      onNavigation={navigated}
      // Who pays has to go on here. All others keep the page that they are at.
      onWindow={onNavStateChange ? undefined : openOutside}
      onLoadEnd={loaded}
      onMessage={(message) => isTrustedPage(currentPage.current) && hearPage(message)}
      failure={<PageFailure view={view} />}
      onError={({ title }) => sendNamedEvent('Error Message', { error_message: title })}
    />
  );
}

export function WebViewWithActivity(props: Omit<Props, 'userUid'>) {
  const userUid = useAppSelector(({ user }) => user.data.uid);
  return <WebViewWithActivityWrapper {...props} userUid={userUid} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
