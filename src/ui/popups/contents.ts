import type { ComponentType, ReactNode } from 'react';
import type { NavTransitionType } from '@/core/navigation';
import type { ChannelInventory } from '@/records/product';
import type { Confirmation } from '@/store/confirmation';
import type { CustomPickerProps } from '@/ui/forms/CustomPicker';

/**
 * The result of a popup. A completed popup can have a `value`. Any other popup was cancelled, or has failed if there is
 * an `error`.
 */
export type CloseResult<Answer = unknown> = { completed: true; value?: Answer } | { completed: false; error?: unknown };

export type Dismiss<Answer = unknown> = (result: CloseResult<Answer>) => void;

/** The component that a popup shows. It closes the popup by calling `dismiss`. */
export type PopupContent<Props, Answer = undefined> = (props: Props & { dismiss: Dismiss<Answer> }) => ReactNode;

/**
 * All popups by name, with the types of their props and results. The components of a feature's popups are in the folder
 * of that feature.
 */
export interface Popups {
  ErrorPopup: typeof import('./ErrorPopup').ErrorPopup;
  ConfirmPopup: typeof import('./ConfirmPopup').ConfirmPopup;
  BottomOverlay: typeof import('./BottomOverlay').BottomOverlay;
  QtySelectPopup: typeof import('./QtySelectPopup').QtySelectPopup;
  ScanToLearnPopup: typeof import('./ScanToLearnPopups').ScanToLearnPopup;
  ScanToLearnErrorPopup: typeof import('./ScanToLearnPopups').ScanToLearnErrorPopup;
  OrderCancelPopup: typeof import('./OrderCancelPopup').OrderCancelPopup;
  PickerKeyboard: PopupContent<CustomPickerProps<unknown>>;

  CheckoutPopupContainer: PopupContent<
    {
      componentId: string;
      navTransitionType?: NavTransitionType;
      setGWP?: () => void;
      onCheckoutPopupClose?: () => unknown;
    },
    Confirmation
  >;
  AddToBagBottomSheet: PopupContent<{ componentId: string; productId: string; inventory?: ChannelInventory }, true>;
  PaypalExpressPopup: PopupContent<{ setPaypalError: (error: unknown) => void }>;
  OpenWebPopup: PopupContent<{ title: string; description: string; url: string }, true>;
}

export type PopupName = keyof Popups;

type ContentProps<Name extends PopupName> = Parameters<Popups[Name]>[0];
export type PopupProps<Name extends PopupName> = Omit<ContentProps<Name>, 'dismiss'>;
export type PopupAnswer<Name extends PopupName> =
  ContentProps<Name> extends { dismiss: Dismiss<infer Answer> } ? Answer : undefined;

export type PopupLoaders = { [Name in PopupName]?: () => Popups[Name] };

const popupLoaders: PopupLoaders = {};

/** Called when the app starts, to add popups. A popup's content is loaded when it is first shown. */
export const registerPopups = (newLoaders: PopupLoaders): void => void Object.assign(popupLoaders, newLoaders);

export function loadPopupContent(name: PopupName) {
  const load = popupLoaders[name];
  if (!load) throw new Error(`No popup is registered as "${name}"`);
  return load() as ComponentType<object>;
}
