import { useRef, useState } from 'react';
import { BarcodeScanner } from '@/platform/camera';
import { Code128, QrCode, Skeleton, SvgMarkup } from '@/platform/drawing';
import { HtmlView } from '@/platform/html';
import { MapView } from '@/platform/map';
import { photos } from '@/platform/photos';
import { Image, Pressable, StyleSheet, Text, View } from '@/platform/ui';
import { Video } from '@/platform/video';
import { WebView, type WebViewHandle } from '@/platform/webview';
import { recordEvent } from './kit';

const sampleHtml = `
  <h2>Care &amp; washing</h2>
  <p>Wash <b>inside out</b> at 30&nbsp;°C.</p>
  <ul><li>No bleach</li><li>See the <a href="https://example.com/care">guide</a></li></ul>
  <div>Loose text <i>in a block</i></div>`;

export function HtmlDemo() {
  return (
    <HtmlView
      value={sampleHtml}
      stylesheet={{ a: { color: '#C41230' } }}
      onLinkPress={(url) => recordEvent('link', url)}
    />
  );
}

export function DrawingsDemo() {
  return (
    <View style={styles.row}>
      <QrCode value="member 4711" size={120} />
      <Code128 value="0123456789" moduleWidth={1.5} height={48} />
      <SvgMarkup
        width={40}
        height={40}
        xml='<svg viewBox="0 0 10 10"><circle fill="#c41230" cx="5" cy="5" r="5"/></svg>'
      />
      <Skeleton
        style={styles.skeleton}
        viewBox="0 0 100 40"
        background="#EFEFEF"
        shimmer="#CCCCCC"
        rects={[
          { x: 0, y: 0, width: 40, height: 40, rx: 4 },
          { x: 50, y: 0, width: 50, height: 12, rx: 4 },
        ]}
      />
    </View>
  );
}

const samplePage = `<!doctype html><title>A page</title>
  <p id="seen"></p>
  <a href="vell://app/cart">To the bag</a> <a href="https://example.com/">Elsewhere</a> <a href="#end">Down</a>
  <a href="label.pdf" target="_blank">Your label</a>
  <form method="post" action="/pay"><input name="MD" value="4711" aria-label="Order"><button>Pay</button></form>
  <button onclick="ReactNativeWebView.postMessage('hello')">Say hello</button>
  <script>addEventListener('message', (event) => { seen.textContent = event.data; });</script>
  <p id="end">The end</p>`;

export function WebPageDemo() {
  const view = useRef<WebViewHandle>(null);
  return (
    <>
      <Pressable
        role="button"
        onPress={() => view.current?.post('a message from the app', String(globalThis.location?.origin))}
      >
        <Text>Send a message</Text>
      </Pressable>
      <WebView
        ref={view}
        style={styles.page}
        source={{ html: samplePage, baseUrl: `${globalThis.location?.origin}/shop/` }}
        injectedScript="ReactNativeWebView.postMessage('height ' + (document.body.scrollHeight > 0))"
        onNavigation={({ url }) => recordEvent('goes to', url)}
        onWindow={({ url }) => recordEvent('opens', url)}
        shouldLoad={(url) => !url.includes('/pay')}
        onMessage={({ data }) => recordEvent('message', data)}
        onLoadEnd={({ url }) => recordEvent('loaded', url)}
      />
    </>
  );
}

export const PageWithoutScriptsDemo = () => (
  <WebView
    style={styles.page}
    areScriptsEnabled={false}
    source={{ html: samplePage }}
    onLoadEnd={() => recordEvent('loaded')}
  />
);

export function VideoDemo() {
  return (
    <Video
      source={{ uri: '/film.mp4' }}
      style={styles.film}
      muted
      repeat
      controls
      onLoad={({ duration }) => recordEvent('film', duration)}
      onPlaybackRateChange={({ playbackRate }) => recordEvent('rate', playbackRate)}
      onProgress={({ playableDuration }) => recordEvent('of', playableDuration)}
      onError={() => recordEvent('no film')}
    />
  );
}

export function MapDemo() {
  const shops = [
    { name: 'North', latitude: 37.82, longitude: -122.42 },
    { name: 'South', latitude: 37.76, longitude: -122.45 },
  ];
  return (
    <MapView
      style={styles.film}
      region={{ latitude: 37.788, longitude: -122.432, latitudeDelta: 0.09, longitudeDelta: 0.04 }}
      markers={shops.map(({ name, ...coordinate }) => ({
        coordinate,
        label: name,
        icon: <Text>{name}</Text>,
        onPress: () => recordEvent('shop', name),
      }))}
    />
  );
}

export function ScannerDemo() {
  return (
    <View style={styles.page}>
      <BarcodeScanner active onRead={({ data }) => recordEvent('read', data)} />
    </View>
  );
}

export function PhotoPickerDemo() {
  const [uri, setUri] = useState<string>();
  return (
    <>
      <Pressable role="button" onPress={() => void photos.pickOne().then((photo) => setUri(photo?.uri))}>
        <Text>Choose a photo</Text>
      </Pressable>
      {uri && <Image accessibilityLabel="Chosen photo" source={{ uri }} style={styles.film} />}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  skeleton: { width: 200, height: 80 },
  page: { height: 300 },
  film: { width: 320, height: 180 },
});
