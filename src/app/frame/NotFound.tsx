import { useEffect } from 'react';
import type { ComponentLayout } from '@/platform/navigation';
import type { Navigator } from './Navigator';

type Target = true | ComponentLayout;

/**
 * Returns the screen that opens if no screen has the requested name. It redirects to the first page of its stack, or to
 * `redirect`.
 */
export const NotFound =
  (redirect: Target) =>
  ({ navigator }: { navigator: Navigator }) => <Redirect to={redirect} navigator={navigator} />;

function Redirect({ to, navigator }: { to: Target; navigator: Navigator }) {
  useEffect(() => {
    const leave: Promise<unknown> = to === true ? navigator.popToRoot() : navigator.setStackRoot(to);
    leave.catch(console.error);
  }, [to, navigator]);
  return null;
}
