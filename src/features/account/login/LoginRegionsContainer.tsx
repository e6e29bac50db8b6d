import { withRegion } from '@/ui/controls';
import type { LoginProps } from './types';

export const LoginRegionsContainer = withRegion<LoginProps>(
  () => (require('./LoginScreenVKA') as typeof import('./LoginScreenVKA')).LoginScreenVKA,
  () => (require('./LoginScreenVKE') as typeof import('./LoginScreenVKE')).LoginScreenVKE,
  () => (require('./LoginScreenMerak') as typeof import('./LoginScreenMerak')).LoginScreenMerak,
);
