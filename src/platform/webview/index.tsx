import { useImperativeHandle, useRef, useState } from 'react';
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import { toPhoneUrl } from '@/platform/device/phoneUrls';
import { messageScript } from './messageScript';
import { isWebAddress, type WebViewProps } from './types';

export type { WebViewHandle, WebViewProps } from './types';

export function WebView({ ref, ...props }: WebViewProps) {
  const {
    source,
    injectedScript,
    scripts = true,
    mayLocate = false,
    onNavigation,
    onWindow,
    shouldLoad,
    onLoadEnd,
    onMessage,
    onError,
  } = props;
  // Android's views show nothing more once the phone has taken their page away.
  const [life, setLife] = useState(0);
  const beginAnew = () => setLife((count) => count + 1);
  const view = useRef<NativeWebView<object>>(null);
  /** The page that Android has asked about, until it is there. About what a form leads to it asks nothing. */
  const awaited = useRef('');
  /** Android sends no form a second time, and says nothing of it. */
  const canReload = useRef(true);
  useImperativeHandle(ref, () => ({
    inject: (script) => view.current?.injectJavaScript(`${script}\n;true;`),
    post: (text, site) => view.current?.injectJavaScript(messageScript(text, site)),
    back: () => view.current?.goBack(),
    // What a page of our own leads on to has not come, and only that page knows the way there.
    reload: () => ('html' in source || !canReload.current ? beginAnew() : view.current?.reload()),
  }));
  return (
    <NativeWebView<object>
      key={life}
      ref={view}
      style={props.style}
      testID={props.testID}
      accessibilityLabel={props.accessibilityLabel}
      source={'uri' in source ? { uri: toPhoneUrl(source.uri) } : source}
      // The default list would open other schemes outside the app instead of asking.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url, isTopFrame }) => {
        // From a frame within the page a link may lead to another app, too: banks do so.
        if (/^(about|data|blob):/i.test(url) || (isTopFrame === false && isWebAddress(url))) return true;
        onNavigation?.({ url });
        if (!isWebAddress(url)) return false;
        awaited.current = url;
        return shouldLoad?.(url) ?? true;
      }}
      // Else Android opens it where nobody sees it.
      setSupportMultipleWindows={onWindow !== undefined}
      onOpenWindow={onWindow && (({ nativeEvent }) => onWindow({ url: nativeEvent.targetUrl }))}
      // Phones do so while another app is in front, such as that of the bank.
      onRenderProcessGone={({ nativeEvent }) => !nativeEvent.didCrash && beginAnew()}
      // Nothing could be loaded again for a page that we have written ourselves.
      onContentProcessDidTerminate={({ nativeEvent: { url } }) =>
        isWebAddress(url) ? view.current?.reload() : beginAnew()
      }
      onNavigationStateChange={({ url }) => onNavigation?.({ url })}
      // On an iPhone a page that could bounce would keep every touch to itself.
      bounces={!props.isWhole}
      javaScriptEnabled={scripts}
      // Android's own answer is yes, without a question.
      geolocationEnabled={mayLocate}
      // On Android `scripts/nativeProject.cjs` sees to it.
      mediaCapturePermissionGrantType="deny"
      allowsInlineMediaPlayback
      startInLoadingState
      renderLoading={() => (
        <ActivityIndicator style={[StyleSheet.absoluteFill, styles.wheel]} {...props.activityIndicatorProps} />
      )}
      renderError={
        props.failure ? () => <View style={[StyleSheet.absoluteFill, styles.failure]}>{props.failure}</View> : undefined
      }
      onLoadStart={({ nativeEvent }) => {
        if (nativeEvent.loading) awaited.current = '';
      }}
      onLoad={({ nativeEvent }) => {
        if (injectedScript) view.current?.injectJavaScript(`${injectedScript}\n;true;`);
        onLoadEnd?.({ url: nativeEvent.url });
      }}
      onMessage={({ nativeEvent }) => onMessage?.({ data: nativeEvent.data, url: nativeEvent.url })}
      onError={({ nativeEvent }) => {
        canReload.current = Platform.OS !== 'android' || nativeEvent.url === awaited.current;
        onError?.({ title: nativeEvent.title || nativeEvent.description });
      }}
    />
  );
}

const styles = StyleSheet.create({
  /** It turns until the last picture has come. The page below can be used long before. */
  wheel: { pointerEvents: 'none' },
  failure: { justifyContent: 'center', backgroundColor: '#FFFFFF' },
});
