import { registerRootComponent } from 'expo';
import { View } from '@/platform/ui';

const address = new URLSearchParams(globalThis.location?.search);

// An empty view in place of the app: what its start is measured against.
registerRootComponent(
  address.get('bench') === 'empty' ? View : (require('@/app/App') as typeof import('@/app/App')).App,
);
