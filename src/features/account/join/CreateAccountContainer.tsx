import { withRegion } from '@/ui/controls';
import { NotBuilt } from '@/ui/NotBuilt';
import type { CreateAccountProps } from './types';

const missing = (name: string) => () => (_: CreateAccountProps) => <NotBuilt name={name} />;

/** The registration of the running edition. */
export const CreateAccountContainer = withRegion<CreateAccountProps>(
  () => (require('./CreateAccountVKA') as typeof import('./CreateAccountVKA')).CreateAccountVKA,
  missing('CreateAccountVKE'),
  () => (require('./CreateAccountMerak') as typeof import('./CreateAccountMerak')).CreateAccountMerak,
);
