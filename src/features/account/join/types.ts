import type { NavTransitionType } from '@/core/navigation';

export type CreateAccountProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Continues the task for which the shopper creates the account. */
  onAccountCreated?: (account?: object) => unknown;
  /** Called if the screen closes before `onAccountCreated`. */
  onCancel?: () => unknown;
  dismissOnCreated?: boolean;
  shouldNotPop?: boolean;
  isModal?: boolean;
  fromGiftCard?: boolean;
};
