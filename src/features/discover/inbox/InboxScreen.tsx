import { trKeys } from '@/i18n';
import { ScrollView } from '@/platform/ui';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { InboxContainer } from './InboxContainer';

const Inbox = ({ componentId }: StyledScreenProps) => (
  <ScreenWrapper>
    <ScrollView>
      <InboxContainer componentId={componentId} hideHeader noMargins />
    </ScrollView>
  </ScreenWrapper>
);

/** All messages. */
export const InboxScreen = withScreenStyle(Inbox, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Profile.INBOX,
});
