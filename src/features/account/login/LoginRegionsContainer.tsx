import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import type { LoginProps } from './types';

const missing = (name: string) => () => (_: LoginProps) => <NotBuilt name={name} />;

/** The login of the running edition. */
export const LoginRegionsContainer = withRegion<LoginProps>(
  () => (require('./LoginScreenVKA') as typeof import('./LoginScreenVKA')).LoginScreenVKA,
  missing('LoginScreenVKE'),
  missing('LoginScreenMerak'),
);
