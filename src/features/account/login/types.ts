import type { NavTransitionType } from '@/core/navigation';

/** The login can be a screen of its own, or part of another screen. */
export type LoginProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Closes the screen after a login, or when the shopper opens the registration instead. */
  isModal?: boolean;
  /** True if the shopper has tried to use something that only members can use. */
  isGated?: boolean;
  showJoinCta?: boolean;
  /**
   * Fills in the e-mail field. After a change of the e-mail address, the member sees the new one here and can notice a
   * typing error.
   */
  email?: string;
  shouldNotPop?: boolean;
  /** Continues the shopper's task after a login or a registration. */
  onLoggedIn?: (start: { tab: 'DISCOVER' }) => unknown;
  /** Called when the registration replaces the login. Returns the function to call if the registration is cancelled. */
  passCancelToCreateAccount?: () => () => void;
  fromGiftCard?: boolean;
};
