import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { trackStoryboardView } from '@/core/analytics/replay';
import { sendNamedEvent } from '@/core/analytics/send';
import { ignore } from '@/core/ignore';
import { palette } from '@/design/theme';
import { isMerak } from '@/env';
import { backKey } from '@/platform/events';
import { links } from '@/platform/links';
import { StyleSheet } from '@/platform/ui';
import { WebView, type WebViewHandle } from '@/platform/webview';
import { useAppSelector } from '@/store';
import { isContactLink, isForeignPage, isTrustedPage, isWebPage } from './addresses';
import { PageFailure } from './PageFailure';
import { createMemberMessage, handlePageMessage } from './pageMessages';
import { createEntryPage, createPageScript } from './pageScripts';

type Props = {
  url?: string;
  /** The HTML of a page, which is shown if `url` is not the address of a web page. */
  html?: string;
  /** A script that runs once on the page's site, before the page loads. */
  js?: string;
  /** The phone's back key goes back in the page's history. */
  enableBackButton?: boolean;
  /**
   * The data about the member that the page gets after each load: "trackingId", "locationId", or both with a comma
   * between them.
   */
  postOnLoad?: string;
  successAnalytics?: () => void;
  onNavStateChange?: (event: { url: string }) => void;
  userUid?: string;
};

function openInBrowser({ url }: { url: string }) {
  if (isWebPage(url) || isContactLink(url)) links.open(url).catch(ignore);
}

/** The app's web view, for pages of the brand and of its service providers. */
export function WebViewWithActivityWrapper(props: Props) {
  const { url, html = '', js, enableBackButton = false, postOnLoad, onNavStateChange } = props;
  const view = useRef<WebViewHandle>(null);
  const [shownUrl, setShownUrl] = useState(url);
  /**
   * The address of the visible page. It changes to a foreign address as soon as the view starts to open it, but to a
   * trusted address only after the page has loaded. Otherwise a foreign page could start to open a trusted address,
   * never arrive there, and be trusted itself.
   */
  const [page, setPage] = useState(url);
  const currentPage = useRef(url);
  const isTrusted = isTrustedPage(page);
  const script = createPageScript(url, isTrusted);

  useEffect(() => (isTrusted ? trackStoryboardView(view.current) : undefined), [isTrusted]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: pages may change their address without loading
  useEffect(() => {
    const timer = setTimeout(() => view.current?.inject(script), isMerak ? 1000 : 300);
    return () => clearTimeout(timer);
  }, [script, shownUrl]);

  const register = useEffectEvent(() => {
    if (!enableBackButton) return;
    return backKey.on(() => {
      view.current?.back();
      return view.current !== null;
    });
  });
  useEffect(() => {
    const sub = register();
    return () => sub?.remove();
  }, []);

  function setCurrentPage(address: string) {
    currentPage.current = address;
    setPage(address);
  }

  function navigated(event: { url: string }) {
    if (isContactLink(event.url)) {
      links.open(event.url).catch(ignore);
      return;
    }
    if (isForeignPage(event.url)) setCurrentPage(event.url);
    if (onNavStateChange) onNavStateChange(event);
    else setShownUrl(event.url);
  }

  async function loaded(event: { url: string }) {
    setCurrentPage(event.url);
    props.successAnalytics?.();
    if (!postOnLoad || !isTrustedPage(event.url)) return;
    const message = await createMemberMessage(postOnLoad, props.userUid);
    // Creating the message takes some time, because the app may have to find the current store. By now, the view may
    // show another site.
    if (message && isTrustedPage(currentPage.current)) view.current?.post(message, new URL(event.url).origin);
  }

  function source() {
    if (!url || !isWebPage(url)) return { html };
    return js ? { html: createEntryPage(url, js), baseUrl: url } : { uri: url };
  }

  return (
    <WebView
      ref={view}
      source={source()}
      style={styles.page}
      injectedScript={script}
      mayUseLocation={isTrusted}
      activityIndicatorProps={{ size: 'large', color: palette.activityIndicatorGrey }}
      onNavigation={navigated}
      // New windows of payment pages open in this view, because the payment must continue here. New windows of other
      // pages open in the phone's browser.
      onWindow={onNavStateChange ? undefined : openInBrowser}
      onLoadEnd={loaded}
      onMessage={(message) => isTrustedPage(currentPage.current) && handlePageMessage(message)}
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
