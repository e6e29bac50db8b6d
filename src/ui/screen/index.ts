export { Header } from './Header';
export { HeaderElementPreset, HeaderElementPresetCombo } from './headerElements';
export { headerHeight } from './headerStyles';
export { ScreenWrapper } from './ScreenWrapper';
export { ScreenTheme } from './theme';
export { useReturn } from './useReturn';
export { useScreenEvents } from './useScreenEvents';
export { useStillHere } from './useStillHere';
export { type ScreenStyle, type StyledScreenProps, withScreenStyle } from './withScreenStyle';
