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
    mayUseLocation = false,
    onNavigation,
    onWindow,
    shouldLoad,
    onLoadEnd,
    onMessage,
    onError,
  } = props;
  // A new key replaces the web view. On Android, a view stays empty after the phone has ended its page.
  const [life, setLife] = useState(0);
  const beginAnew = () => setLife((count) => count + 1);
  const view = useRef<NativeWebView<object>>(null);
  /**
   * The address that Android has asked about, until its page starts to load. Android does not ask about the target of a
   * form.
   */
  const awaited = useRef('');
  /** False if a reload would do nothing. Android does not send a form again, and does not report that. */
  const canReload = useRef(true);
  useImperativeHandle(ref, () => ({
    inject: (script) => view.current?.injectJavaScript(`${script}\n;true;`),
    post: (text, site) => view.current?.injectJavaScript(messageScript(text, site)),
    back: () => view.current?.goBack(),
    // A page that was passed as `html` may have opened another page that did not load. Only the first page can open
    // that one again, so the view starts with it.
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
      // With the default list, addresses of other schemes would open outside the app before they are checked here.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url, isTopFrame }) => {
        // Frames inside the page may load any web page. Their links to other apps are reported, because banks use such
        // links.
        if (/^(about|data|blob):/i.test(url) || (isTopFrame === false && isWebAddress(url))) return true;
        onNavigation?.({ url });
        if (!isWebAddress(url)) return false;
        awaited.current = url;
        return shouldLoad?.(url) ?? true;
      }}
      // Otherwise Android opens the new window invisibly.
      setSupportMultipleWindows={onWindow !== undefined}
      onOpenWindow={onWindow && (({ nativeEvent }) => onWindow({ url: nativeEvent.targetUrl }))}
      // Phones end the page while another app is in front, such as the bank's app.
      onRenderProcessGone={({ nativeEvent }) => !nativeEvent.didCrash && beginAnew()}
      // A page that was passed as `html` has no address to reload.
      onContentProcessDidTerminate={({ nativeEvent: { url } }) =>
        isWebAddress(url) ? view.current?.reload() : beginAnew()
      }
      onNavigationStateChange={({ url }) => onNavigation?.({ url })}
      // On an iPhone, a page that can bounce would keep every touch, so the screen around it could not scroll.
      bounces={!props.isFullHeight}
      javaScriptEnabled={scripts}
      // By default, Android allows this without asking.
      geolocationEnabled={mayUseLocation}
      // `scripts/nativeProject.cjs` does the same for Android.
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
  /**
   * Lets touches through. The indicator stays until the last picture is loaded, but the page can be used long before.
   */
  wheel: { pointerEvents: 'none' },
  failure: { justifyContent: 'center', backgroundColor: '#FFFFFF' },
});
