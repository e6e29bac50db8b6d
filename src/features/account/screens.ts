/** The loader of each screen. The key is the name that opens the screen. */
export const screens = {
  IntroScreen: () => (require('./intro/IntroScreen') as typeof import('./intro/IntroScreen')).IntroScreen,
  LoginScreen: () => (require('./login/LoginScreen') as typeof import('./login/LoginScreen')).LoginScreen,
  CreateAccountScreen: () =>
    (require('./join/CreateAccountScreen') as typeof import('./join/CreateAccountScreen')).CreateAccountScreen,
  OptionalRegistrationScreenVKE: () =>
    (require('./join/OptionalRegistrationScreen') as typeof import('./join/OptionalRegistrationScreen'))
      .OptionalRegistrationScreen,
  ForgotPWEmailScreen: () =>
    (require('./passwords/ForgotPWEmailScreen') as typeof import('./passwords/ForgotPWEmailScreen'))
      .ForgotPWEmailScreen,
  HybrisResetScreen: () =>
    (require('./passwords/HybrisResetScreen') as typeof import('./passwords/HybrisResetScreen')).HybrisResetScreen,
  ForgotPWChangePasswordScreen: () =>
    (require('./passwords/ForgotPWChangePasswordScreen') as typeof import('./passwords/ForgotPWChangePasswordScreen'))
      .ForgotPWChangePasswordScreen,
  ChangePasswordScreen: () =>
    (require('./passwords/ChangePasswordScreen') as typeof import('./passwords/ChangePasswordScreen'))
      .ChangePasswordScreen,
  LanguageSelectionScreen: () =>
    (require('./language/LanguageSelectionScreen') as typeof import('./language/LanguageSelectionScreen'))
      .LanguageSelectionScreen,
  AccountManagementScreen: () =>
    (require('./settings/AccountManagementScreen') as typeof import('./settings/AccountManagementScreen'))
      .AccountManagementScreen,
  PersonalInfoScreen: () =>
    (require('./personal/PersonalInfoScreen') as typeof import('./personal/PersonalInfoScreen')).PersonalInfoScreen,
  AccountDeleteScreen: () =>
    (require('./settings/AccountDeleteScreen') as typeof import('./settings/AccountDeleteScreen')).AccountDeleteScreen,
  PaymentMethodsScreen: () =>
    (require('./cards/PaymentMethodsScreen') as typeof import('./cards/PaymentMethodsScreen')).PaymentMethodsScreen,
  CommunicationPreferencesScreen: () =>
    (
      require('./communication/CommunicationPreferencesScreen') as typeof import('./communication/CommunicationPreferencesScreen')
    ).CommunicationPreferencesScreen,
  EmailSettingsScreen: () =>
    (require('./communication/EmailSettingsScreen') as typeof import('./communication/EmailSettingsScreen'))
      .EmailSettingsScreen,
  MySizeSettingsScreen: () =>
    (require('./sizes/MySizeSettingsScreen') as typeof import('./sizes/MySizeSettingsScreen')).MySizeSettingsScreen,
  EditMySizeScreen: () =>
    (require('./sizes/EditMySizeScreen') as typeof import('./sizes/EditMySizeScreen')).EditMySizeScreen,
  ContactUsScreen: () =>
    (require('./contact/ContactUsScreen') as typeof import('./contact/ContactUsScreen')).ContactUsScreen,
  LoginCountryLanguageScreen: () =>
    (require('./language/LoginCountryLanguageScreen') as typeof import('./language/LoginCountryLanguageScreen'))
      .LoginCountryLanguageScreen,
};
