export { LoginRegionsContainer } from './login/LoginRegionsContainer';
export { createSettingOpener, trackSettingOpened } from './settings/createSettingOpener';
export { LanguageWithFlag } from './settings/LanguageWithFlag';
export { showLocationSettings, showNotificationSettings, showTrackingSettings } from './settings/permissions';
export { type Setting, SettingsList } from './settings/SettingsList';
