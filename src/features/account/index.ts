export { LoginRegionsContainer } from './login/LoginRegionsContainer';
export { LanguageWithFlag } from './settings/LanguageWithFlag';
export { openSetting, trackSetting } from './settings/openSetting';
export { showLocationSettings, showNotificationSettings, showTrackingSettings } from './settings/permissions';
export { type Setting, SettingsList } from './settings/SettingsList';
