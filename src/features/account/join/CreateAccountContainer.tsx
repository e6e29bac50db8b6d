import { withRegion } from '@/ui/controls';
import type { CreateAccountProps } from './types';

export const CreateAccountContainer = withRegion<CreateAccountProps>(
  () => (require('./CreateAccountVKA') as typeof import('./CreateAccountVKA')).CreateAccountVKA,
  () => (require('./CreateAccountVKE') as typeof import('./CreateAccountVKE')).CreateAccountVKE,
  () => (require('./CreateAccountMerak') as typeof import('./CreateAccountMerak')).CreateAccountMerak,
);
