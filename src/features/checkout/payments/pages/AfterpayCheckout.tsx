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

/** Afterpay's pages say by the address they end at what has become of the payment. */
export function AfterpayCheckout({ url, style, onSuccess, onFailure, onCancel, ...settings }: Props) {
  const view = useRef<WebViewHandle>(null);
  const hasEnded = useRef(false);

  /** Whether the page may load. */
  function follow(address: string) {
    const end = (tell: () => void) => {
      // The same address may be asked for more than once.
      if (!hasEnded.current) tell();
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
    // Web views fill what is around them, and have no height of their own.
    <View style={style}>
      {/* Android asks about no address that a form or a redirect leads to, and only tells of it. */}
      <WebView
        {...settings}
        ref={view}
        source={{ uri: url }}
        onNavigation={(event) => follow(event.url)}
        shouldLoad={follow}
        failure={<PageFailure view={view} />}
      />
    </View>
  );
}
