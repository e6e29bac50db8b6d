import { useImperativeHandle, useRef, useState } from 'react';
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native';
import { WebView as NativeWebView } from 'react-native-webview';
import { toPhoneUrl } from '@/platform/device/phoneUrls';
import { createMessageScript } from './messageScript';
import { isWebAddress, type WebViewProps } from './types';

export type { WebViewHandle, WebViewProps } from './types';

/** A page that has crashed three times within a minute is not loaded again by itself, because it would crash again. */
const crashLimit = { count: 3, within: 60_000 };

export function WebView({ ref, ...props }: WebViewProps) {
  const {
    source,
    injectedScript,
    areScriptsEnabled = true,
    mayUseLocation = false,
    onNavigation,
    onWindow,
    shouldLoad,
    onLoadEnd,
    onMessage,
    onError,
  } = props;
  // The key of the web view. A new key creates a new view. Android needs one after it has ended the process of the web
  // page, because the old view stays empty.
  const [viewKey, setViewKey] = useState(0);
  const createNewView = () => setViewKey((count) => count + 1);
  const [crashTimes, setCrashTimes] = useState<number[]>([]);
  const recordCrash = () => {
    const now = Date.now();
    setCrashTimes((times) => [...times.filter((time) => now - time < crashLimit.within), now]);
  };
  const view = useRef<NativeWebView<object>>(null);
  /**
   * The address that `onShouldStartLoadWithRequest` has checked last, until its page starts to load. Android does not
   * check the address to which a form is sent. So if a page at another address fails, a form has opened it.
   */
  const pendingUrl = useRef('');
  /**
   * False after a form has failed on Android. Android does not send a form again, so a reload would show the spinner
   * for ever.
   */
  const canReload = useRef(true);
  useImperativeHandle(ref, () => ({
    inject: (script) => view.current?.injectJavaScript(`${script}\n;true;`),
    post: (text, site) => view.current?.injectJavaScript(createMessageScript(text, site)),
    back: () => view.current?.goBack(),
    // A page from `html` may have opened another page that did not load. Only the first page can open that page again,
    // so a new view starts with the first page.
    reload() {
      setCrashTimes([]);
      if ('html' in source || !canReload.current) createNewView();
      else view.current?.reload();
    },
  }));
  if (crashTimes.length >= crashLimit.count) return <View style={[props.style, styles.failure]}>{props.failure}</View>;
  return (
    <NativeWebView<object>
      key={viewKey}
      ref={view}
      style={props.style}
      testID={props.testID}
      accessibilityLabel={props.accessibilityLabel}
      source={'uri' in source ? { uri: toPhoneUrl(source.uri) } : source}
      // By default, addresses with other schemes would open outside the app before `onShouldStartLoadWithRequest` can
      // check them.
      originWhitelist={['*']}
      onShouldStartLoadWithRequest={({ url, isTopFrame }) => {
        // Frames inside the page may load any web page. Their links to other apps are passed to `onNavigation`, because
        // banks open their apps with such links.
        if (/^(about|data|blob):/i.test(url) || (isTopFrame === false && isWebAddress(url))) return true;
        onNavigation?.({ url });
        if (!isWebAddress(url)) return false;
        pendingUrl.current = url;
        return shouldLoad?.(url) ?? true;
      }}
      // Without `onWindow`, new windows open in this view. By default, Android would open them invisibly.
      setSupportMultipleWindows={onWindow !== undefined}
      onOpenWindow={onWindow && (({ nativeEvent }) => onWindow({ url: nativeEvent.targetUrl }))}
      // Android can end the process of the web page while another app is open, such as the bank's app, or the page may
      // crash. A new view loads the page again.
      onRenderProcessGone={({ nativeEvent }) => {
        if (nativeEvent.didCrash) recordCrash();
        createNewView();
      }}
      // A page that was passed as `html` has no address to reload, so it needs a new view.
      onContentProcessDidTerminate={({ nativeEvent: { url } }) => {
        recordCrash();
        if (isWebAddress(url)) view.current?.reload();
        else createNewView();
      }}
      onNavigationStateChange={({ url }) => onNavigation?.({ url })}
      // On an iPhone, a page that can bounce would keep every touch, so the screen around it could not scroll.
      bounces={!props.isFullHeight}
      javaScriptEnabled={areScriptsEnabled}
      // Without this setting, Android would give web pages the location without asking.
      geolocationEnabled={mayUseLocation}
      // Web pages must not use the camera or the microphone. This setting works only on iOS. For Android, see
      // `scripts/protectCamera.cjs`.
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
        if (nativeEvent.loading) pendingUrl.current = '';
      }}
      onLoad={({ nativeEvent }) => {
        if (injectedScript) view.current?.injectJavaScript(`${injectedScript}\n;true;`);
        onLoadEnd?.({ url: nativeEvent.url });
      }}
      onMessage={({ nativeEvent }) => onMessage?.({ data: nativeEvent.data, url: nativeEvent.url })}
      onError={({ nativeEvent }) => {
        canReload.current = Platform.OS !== 'android' || nativeEvent.url === pendingUrl.current;
        onError?.({ title: nativeEvent.title || nativeEvent.description });
      }}
    />
  );
}

const styles = StyleSheet.create({
  /**
   * Touches go through the spinner to the page. The spinner stays until the last image is loaded, but the page can be
   * used long before.
   */
  wheel: { pointerEvents: 'none' },
  failure: { justifyContent: 'center', backgroundColor: '#FFFFFF' },
});
