import { registerRootComponent } from 'expo';
import { View } from '@/platform/ui';

const address = new URLSearchParams(globalThis.location?.search);

// An empty view in place of the app: what its start is measured against.
if (address.get('bench') === 'empty') {
  registerRootComponent(View);
} else {
  require('@/app/App');
  registerRootComponent((require('@/platform/navigation') as typeof import('@/platform/navigation')).NavigationHost);
}
