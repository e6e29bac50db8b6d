import type { NavTransitionType } from '@/core/navigation';

/** What whoever opens the login hands over. It can also stand inside another screen. */
export type LoginProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Closes itself when somebody has signed in, or wants to join instead. */
  isModal?: boolean;
  /** Stands in front of something that is for members. */
  isGated?: boolean;
  showJoinCta?: boolean;
  /** Stands there already: whoever has mistyped his new address would not know with what to sign in. */
  email?: string;
  shouldNotPop?: boolean;
  /** Goes on with what the person was doing, also after joining. */
  onLoggedIn?: (start: { tab: 'DISCOVER' }) => unknown;
  /** Called when the screen gives way to the registration; tells whom to tell when that is given up. */
  passCancelToCreateAccount?: () => () => void;
  fromGiftCard?: boolean;
};
