import { trKeys } from '@/i18n';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { CreateAccountContainer } from './CreateAccountContainer';
import type { CreateAccountProps } from './types';

const CreateAccount = (props: CreateAccountProps) => (
  <ScreenWrapper>
    <CreateAccountContainer {...props} />
  </ScreenWrapper>
);

export const CreateAccountScreen = withScreenStyle(CreateAccount, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.PreLogin.CREATE_ACCOUNT,
});
