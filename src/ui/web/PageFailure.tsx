import type { RefObject } from 'react';
import { trKeys, useTr } from '@/i18n';
import type { WebViewHandle } from '@/platform/webview';
import { FailureNotice } from '@/ui/controls';

/** Replaces a web page that cannot be loaded. */
export function PageFailure({ view }: { view: RefObject<WebViewHandle | null> }) {
  const tr = useTr();
  return (
    <FailureNotice
      error={{ uiMessage: tr.string(trKeys.Error.NETWORK_ERROR) }}
      onRetry={() => view.current?.reload()}
    />
  );
}
