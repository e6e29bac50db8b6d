export {
  type CloseResult,
  type Dismiss,
  type PopupAnswer,
  type PopupContent,
  type PopupName,
  type PopupProps,
  registerPopups,
} from './contents';
export { useKeepPopupOpen } from './frame';
export { PopupStep } from './PopupStep';
export * from './popups';
export { showShareProductPopup } from './shareProduct';
export { type PopupOptions, showPopup, USER_CANCELLED_POPUP } from './showPopup';
export { ConfirmPopupStyles } from './styles';
