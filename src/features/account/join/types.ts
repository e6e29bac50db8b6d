import type { NavTransitionType } from '@/core/navigation';

export type CreateAccountProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Continues what the shopper was doing. */
  onAccountCreated?: (account?: object) => unknown;
  /** Called if the screen closes before `onAccountCreated`. */
  onCancel?: () => unknown;
  dismissOnCreated?: boolean;
  shouldNotPop?: boolean;
  isModal?: boolean;
  fromGiftCard?: boolean;
};
