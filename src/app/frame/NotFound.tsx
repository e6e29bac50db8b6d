import { useEffect } from 'react';
import type { ComponentLayout } from '@/platform/navigation';
import type { Navigator } from './Navigator';

type Target = true | ComponentLayout;

/** A screen for unknown names. It redirects to the root of its stack, or to another screen. */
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
