import type { PopupLoaders } from './contents';

/** The popups that features share. */
export const sharedPopups = {
  ErrorPopup: () => (require('./ErrorPopup') as typeof import('./ErrorPopup')).ErrorPopup,
  ConfirmPopup: () => (require('./ConfirmPopup') as typeof import('./ConfirmPopup')).ConfirmPopup,
  BottomOverlay: () => (require('./BottomOverlay') as typeof import('./BottomOverlay')).BottomOverlay,
  QtySelectPopup: () => (require('./QtySelectPopup') as typeof import('./QtySelectPopup')).QtySelectPopup,
  ScanToLearnPopup: () => (require('./ScanToLearnPopups') as typeof import('./ScanToLearnPopups')).ScanToLearnPopup,
  ScanToLearnErrorPopup: () =>
    (require('./ScanToLearnPopups') as typeof import('./ScanToLearnPopups')).ScanToLearnErrorPopup,
  OrderCancelPopup: () => (require('./OrderCancelPopup') as typeof import('./OrderCancelPopup')).OrderCancelPopup,
  PickerKeyboard: () => (require('@/ui/forms/CustomPicker') as typeof import('@/ui/forms/CustomPicker')).CustomPicker,
} satisfies PopupLoaders;
