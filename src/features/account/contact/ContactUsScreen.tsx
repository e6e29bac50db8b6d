import { trKeys } from '@/i18n';
import { withRegion } from '@/ui/controls';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';

const loadAssistantPage = () => (require('./ContactUs') as typeof import('./ContactUs')).ContactUs;

const ContactUsContainer = withRegion(
  loadAssistantPage,
  loadAssistantPage,
  () => (require('./ContactUsMerak') as typeof import('./ContactUsMerak')).ContactUsMerak,
);

export const ContactUsScreen = withScreenStyle(withScreenWrapper(ContactUsContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.CONTACT_US.CONTACT_US,
  dismissAllModals: true,
});
