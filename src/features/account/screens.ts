/** A loader for each screen, by the name that opens it. */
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
};
