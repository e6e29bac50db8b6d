export { Checkbox, CheckboxPreset, type CheckboxProps } from './Checkbox';
export { CloseButton } from './CloseButton';
export { CTAButton } from './CTAButton';
export { CTAButtonPreset } from './ctaLooks';
export { EdgeToEdgeRow } from './EdgeToEdgeRow';
export {
  ErrorLabel,
  ErrorLabelRedux,
  ErrorLabelStyles,
  isDevDebugMode,
  type ShownError,
  showDevErrorAlert,
} from './ErrorLabel';
export type { FieldHandle } from './fieldHandle';
export { Icon } from './Icon';
export { EmptyNotice, FailureNotice, Loadable, Spinner } from './Loadable';
export { isNotFoundError, MissingPage } from './MissingPage';
export { debouncePress, useDebouncedPress } from './press';
export { Ruler, RulerPreset } from './Ruler';
export { SettingsRow, SettingsStyles } from './SettingsRow';
export { SwipeableRow } from './SwipeableRow';
export {
  TextWithVellsUnderline,
  TextWithVellsUnderlineSize,
} from './TextWithVellsUnderline';
export { Touchable } from './Touchable';
export { useIsScreenReaderOn } from './useIsScreenReaderOn';
export { useIsShortScreen } from './useIsShortScreen';
export { useRowButtonStyle } from './useRowButtonStyle';
export { withRegion } from './withRegion';
