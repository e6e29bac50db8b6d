import type { ReactNode, Ref } from 'react';
import type { ActivityIndicatorProps, ViewProps } from 'react-native';

export type WebViewHandle = {
  inject(script: string): void;
  /**
   * Sends a message to the page, but only if the page belongs to `site`. The view may already show another page than
   * the one that it reported last.
   */
  post(text: string, site: string): void;
  back(): void;
  reload(): void;
};

export type WebViewProps = ViewProps & {
  source: { uri: string } | { html: string; baseUrl?: string };
  /** A script that runs after every load. */
  injectedScript?: string;
  /**
   * True for a view that is as high as its page. The screen around it scrolls up and down, and the page only sideways.
   */
  isFullHeight?: boolean;
  /** False for pages that need no scripts. */
  areScriptsEnabled?: boolean;
  /** Only for Android: true if the page may use the phone's location. The app needs the permission as well. */
  mayUseLocation?: boolean;
  /**
   * Called for every address that the page opens, even if no page loads there. The same address may be reported twice.
   */
  onNavigation?: (event: { url: string }) => void;
  /** Called when the page opens a new window. Without this handler, the new page replaces the current one. */
  onWindow?: (event: { url: string }) => void;
  /** Called before a load. Return false to prevent it. Android does not call it when the page sends a form. */
  shouldLoad?: (url: string) => boolean;
  onLoadEnd?: (event: { url: string }) => void;
  /**
   * Called with each text that the page sends by `ReactNativeWebView.postMessage(text)`, and with the address of that
   * page.
   */
  onMessage?: (event: { data: string; url: string }) => void;
  onError?: (event: { title: string }) => void;
  /** Shown instead of a page that cannot be loaded. */
  failure?: ReactNode;
  activityIndicatorProps?: ActivityIndicatorProps;
  ref?: Ref<WebViewHandle>;
};

/** Returns true for http and https. Links to apps, e-mail or phone numbers are only passed to `onNavigation`. */
export const isWebAddress = (url: string): boolean => /^https?:/i.test(url);
