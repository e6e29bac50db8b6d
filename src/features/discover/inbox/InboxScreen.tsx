import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { InboxContainer } from './InboxContainer';

/** The inbox with all messages of the member. */
export const InboxScreen = withScreenStyle(withScreenWrapper(InboxContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Profile.INBOX,
});
