import { useEffect, useImperativeHandle, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { createSimulatedWebView } from './browser';
import type { WebViewProps } from './types';

export type { WebViewHandle, WebViewProps } from './types';

export function WebView({ ref, ...props }: WebViewProps) {
  const { source, style, testID, accessibilityLabel, activityIndicatorProps, failure } = props;
  const [{ handle, get, subscribe, set, open, attach, loaded }] = useState(createSimulatedWebView);
  const page = useSyncExternalStore(subscribe, get);
  useLayoutEffect(() => set(props));
  useImperativeHandle(ref, () => handle);
  const { uri, html, baseUrl } = { uri: undefined, html: undefined, baseUrl: undefined, ...source };
  useEffect(() => open({ url: uri ?? (baseUrl || undefined), html }), [open, uri, html, baseUrl]);
  return (
    <View style={[styles.view, style]} testID={testID}>
      {page.document !== undefined && (
        <iframe
          key={page.visit}
          ref={attach}
          srcDoc={page.document}
          title={accessibilityLabel ?? page.url ?? 'Page'}
          onLoad={loaded}
          style={frameStyle}
        />
      )}
      {page.notice && (
        <View style={styles.notice}>
          {(page.hasFailed && failure) || (
            <>
              <Text>{page.notice}</Text>
              <Text selectable>{page.url}</Text>
            </>
          )}
        </View>
      )}
      {page.isLoading && <ActivityIndicator style={StyleSheet.absoluteFill} {...activityIndicatorProps} />}
    </View>
  );
}

const frameStyle = { flex: 1, border: 0, width: '100%' };
const styles = StyleSheet.create({
  view: { flex: 1 },
  notice: { flex: 1, padding: 24, gap: 12, justifyContent: 'center', backgroundColor: '#F3F3F3' },
});
