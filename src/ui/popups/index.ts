export {
  type Dismiss,
  type PopupContent,
  type PopupProps,
  registerPopups,
} from './contents';
export { useKeepPopupOpen, useUnsavedChanges } from './frame';
export { PopupStep } from './PopupStep';
export * from './popups';
export { showShareProductPopup } from './shareProduct';
export { showPopup, USER_CANCELLED_POPUP } from './showPopup';
export { ConfirmPopupStyles } from './styles';
