import type { ReactNode, Ref } from 'react';
import type { ActivityIndicatorProps, ViewProps } from 'react-native';

export type WebViewHandle = {
  /** Runs a script in the page. */
  inject(script: string): void;
  /** Sends the page a message, if it is one of that site: the view may still hold another one than it says. */
  post(text: string, site: string): void;
  back(): void;
  reload(): void;
};

export type WebViewProps = ViewProps & {
  source: { uri: string } | { html: string; baseUrl?: string };
  /** Run after every load. */
  injectedScript?: string;
  /** For a view as high as its page: the screen around it scrolls, and the page only to its sides. */
  isWhole?: boolean;
  /** False for pages that need none. */
  scripts?: boolean;
  /** Whether the page may learn where the phone is, if the app may. */
  mayLocate?: boolean;
  /** For every address that the page goes to, also where no page loads; the same one may be told twice. */
  onNavigation?: (event: { url: string }) => void;
  /** What the page opens in a window of its own. Without a listener it takes the place of the page. */
  onWindow?: (event: { url: string }) => void;
  /** Asked before each load. */
  shouldLoad?: (url: string) => boolean;
  onLoadEnd?: (event: { url: string }) => void;
  /** What the page says by `ReactNativeWebView.postMessage(text)`, and which page that is. */
  onMessage?: (event: { data: string; url: string }) => void;
  onError?: (event: { title: string }) => void;
  /** Shown in place of a page that cannot be had. */
  failure?: ReactNode;
  activityIndicatorProps?: ActivityIndicatorProps;
  ref?: Ref<WebViewHandle>;
};

/** Only there is anything to load; links of apps, mail or telephone are for their listeners alone. */
export const isWebAddress = (url: string): boolean => /^https?:/i.test(url);
