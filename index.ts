import '@/platform/device/phoneFrame';
import { registerRootComponent } from 'expo';
import { View } from '@/platform/ui';

const address = new URLSearchParams(globalThis.location?.search);

// The benchmark compares the start of the app with this empty view.
if (address.get('bench') === 'empty') {
  registerRootComponent(View);
} else {
  require('@/app/App');
  registerRootComponent((require('@/platform/navigation') as typeof import('@/platform/navigation')).NavigationHost);
}
