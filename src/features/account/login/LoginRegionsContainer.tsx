import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import type { LoginProps } from './types';

const missing = (name: string) => () => (_: LoginProps) => <NotBuilt name={name} />;

const american = () => (require('./LoginScreenVKA') as typeof import('./LoginScreenVKA')).LoginScreenVKA;

/** The login of the running edition. India's members sign in like America's. */
export const LoginRegionsContainer = withRegion<LoginProps>(american, missing('LoginScreenVKE'), american);
