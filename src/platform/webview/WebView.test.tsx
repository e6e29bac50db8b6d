import { act, render } from '@testing-library/react-native';
import { useState } from 'react';
import { stage } from '@/platform/stage';
import { WebView } from '@/platform/webview';

const reportedAddresses: string[] = [];

function PageWithWebView() {
  const [uri, setUri] = useState('http://localhost/a');
  return (
    <WebView
      source={{ uri }}
      onNavigation={({ url }) => {
        reportedAddresses.push(`to ${url}`);
        setUri(url);
      }}
      shouldLoad={(url) => !url.endsWith('/refused')}
      onLoadEnd={({ url }) => reportedAddresses.push(`loaded ${url}`)}
    />
  );
}

test('the web view reports and checks every address, and does not load it again if the screen passes it back as the source', async () => {
  await render(<PageWithWebView />);
  for (const url of ['http://localhost/b', 'http://localhost/refused', 'vell://app/cart'])
    await act(async () => stage.emit('webview', 'navigate', url));
  expect(reportedAddresses).toEqual([
    'to http://localhost/a',
    'loaded http://localhost/a',
    'to http://localhost/b',
    'loaded http://localhost/b',
    'to http://localhost/refused',
    'to vell://app/cart',
  ]);
});
