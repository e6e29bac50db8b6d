/** A loader for each screen, by the name that opens it. */
export const screens = {
  ProfileScreen: () => (require('./profile/ProfileScreen') as typeof import('./profile/ProfileScreen')).ProfileScreen,
  SettingsScreen: () =>
    (require('./settings/SettingsScreen') as typeof import('./settings/SettingsScreen')).SettingsScreen,
};
