import type { NavTransitionType } from '@/core/navigation';

/** What whoever opens the registration hands over. */
export type CreateAccountProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Goes on with what the person was doing. */
  onAccountCreated?: (account?: object) => unknown;
  /** The screen has gone, and there is no account. */
  onCancel?: () => unknown;
  dismissOnCreated?: boolean;
  shouldNotPop?: boolean;
  isModal?: boolean;
  fromGiftCard?: boolean;
};
