import { useImperativeHandle, useRef } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import { isWebAddress, type WebViewProps } from './types';

export type { WebViewHandle, WebViewProps } from './types';

export function WebView({ ref, ...props }: WebViewProps) {
  const { source, injectedScript, scripts = true, onNavigation, shouldLoad, onLoadEnd, onMessage, onError } = props;
  const view = useRef<NativeWebView<object>>(null);
  useImperativeHandle(ref, () => ({
    inject: (script) => view.current?.injectJavaScript(`${script}\n;true;`),
    post: (text) => view.current?.postMessage(text),
    back: () => view.current?.goBack(),
    reload: () => view.current?.reload(),
  }));
  return (
    <NativeWebView<object>
      ref={view}
      style={props.style}
      testID={props.testID}
      accessibilityLabel={props.accessibilityLabel}
      source={source}
      // The default list would open other schemes outside the app instead of asking.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url, isTopFrame }) => {
        if (isTopFrame === false || /^(about|data|blob):/i.test(url)) return true;
        onNavigation?.({ url });
        return isWebAddress(url) && (shouldLoad?.(url) ?? true);
      }}
      onNavigationStateChange={({ url }) => onNavigation?.({ url })}
      javaScriptEnabled={scripts}
      allowsInlineMediaPlayback
      startInLoadingState
      renderLoading={() => <ActivityIndicator style={StyleSheet.absoluteFill} {...props.activityIndicatorProps} />}
      onLoad={({ nativeEvent }) => {
        if (injectedScript) view.current?.injectJavaScript(`${injectedScript}\n;true;`);
        onLoadEnd?.({ url: nativeEvent.url });
      }}
      onMessage={({ nativeEvent }) => onMessage?.({ data: nativeEvent.data, url: nativeEvent.url })}
      onError={({ nativeEvent }) => onError?.({ title: nativeEvent.title || nativeEvent.description })}
    />
  );
}
