/** The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. */
export const screens = {
  WelcomeOnboardingScreen: () =>
    (require('./WelcomeOnboardingScreen') as typeof import('./WelcomeOnboardingScreen')).WelcomeOnboardingScreen,
  AppTrackingTransparencyScreen: () =>
    (require('./AppTrackingTransparencyScreen') as typeof import('./AppTrackingTransparencyScreen'))
      .AppTrackingTransparencyScreen,
  NotificationOnboardingScreen: () =>
    (require('./NotificationOnboardingScreen') as typeof import('./NotificationOnboardingScreen'))
      .NotificationOnboardingScreen,
  LocationOnboardingScreen: () =>
    (require('./LocationOnboardingScreen') as typeof import('./LocationOnboardingScreen')).LocationOnboardingScreen,
  LaunchOnboardingQuizScreen: () =>
    (require('./LaunchOnboardingQuizScreen') as typeof import('./LaunchOnboardingQuizScreen'))
      .LaunchOnboardingQuizScreen,
  OnboardingQuizScreen: () =>
    (require('./OnboardingQuizScreen') as typeof import('./OnboardingQuizScreen')).OnboardingQuizScreen,
  DiscoverLoadingViewScreen: () =>
    (require('./DiscoverLoadingViewScreen') as typeof import('./DiscoverLoadingViewScreen')).DiscoverLoadingViewScreen,
};
