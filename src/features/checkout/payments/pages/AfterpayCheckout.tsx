import { type ComponentProps, useRef } from 'react';
import { View } from '@/platform/ui';
import { WebView, type WebViewHandle } from '@/platform/webview';
import { PageFailure } from '@/ui/web';

type Props = Pick<ComponentProps<typeof WebView>, 'style' | 'activityIndicatorProps'> & {
  url: string;
  onSuccess: (orderToken: string) => void;
  onFailure: (reason: string) => void;
  onCancel: () => void;
};

/** Shows Afterpay's pages. The last URL contains the result of the payment. */
export function AfterpayCheckout({ url, style, onSuccess, onFailure, onCancel, ...settings }: Props) {
  const view = useRef<WebViewHandle>(null);
  const hasEnded = useRef(false);

  /** Returns true if the web view may load the URL. */
  function handleUrl(address: string) {
    const end = (report: () => void) => {
      // The web view may report the same URL more than once.
      if (!hasEnded.current) report();
      hasEnded.current = true;
      return false;
    };
    if (address.includes('status=SUCCESS')) {
      const [, ...token] = address.split('orderToken=');
      return end(() => onSuccess(token.join('orderToken=')));
    }
    if (address.includes('status=FAILURE')) return end(() => onFailure('Error: Card was not accepted'));
    if (address.includes('status=CANCELLED')) return end(onCancel);
    return true;
  }

  return (
    // A web view fills its parent and has no height of its own, so the parent sets the height.
    <View style={style}>
      {/*
       * When a page sends a form, Android does not call `shouldLoad` and only reports the URL to `onNavigation`. So
       * both call `handleUrl`.
       */}
      <WebView
        {...settings}
        ref={view}
        source={{ uri: url }}
        onNavigation={(event) => handleUrl(event.url)}
        shouldLoad={handleUrl}
        failure={<PageFailure view={view} />}
      />
    </View>
  );
}
