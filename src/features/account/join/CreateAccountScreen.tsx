import { trKeys } from '@/i18n';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { CreateAccountContainer } from './CreateAccountContainer';

export const CreateAccountScreen = withScreenStyle(withScreenWrapper(CreateAccountContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.PreLogin.CREATE_ACCOUNT,
});
