import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { InboxContainer } from './InboxContainer';

const Inbox = ({ componentId }: StyledScreenProps) => (
  <ScreenWrapper>
    <InboxContainer componentId={componentId} />
  </ScreenWrapper>
);

/** The inbox with all messages of the member. */
export const InboxScreen = withScreenStyle(Inbox, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Profile.INBOX,
});
