export {
  type Dismiss,
  type PopupContent,
  type PopupProps,
  registerPopups,
} from './contents';
export { PopupStep } from './PopupStep';
export { useKeepPopupOpen, useUnsavedChanges } from './popupControl';
export * from './popups';
export { showShareProductPopup } from './shareProduct';
export { showPopup, USER_CANCELLED_POPUP } from './showPopup';
export { ConfirmPopupStyles } from './styles';
