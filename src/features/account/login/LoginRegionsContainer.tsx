import { withRegion } from '@/ui/controls';
import type { LoginProps } from './types';

const american = () => (require('./LoginScreenVKA') as typeof import('./LoginScreenVKA')).LoginScreenVKA;

/** The login of the running edition. India's members sign in like America's. */
export const LoginRegionsContainer = withRegion<LoginProps>(
  american,
  () => (require('./LoginScreenVKE') as typeof import('./LoginScreenVKE')).LoginScreenVKE,
  american,
);
