/** The screens of this folder. Other code opens a screen by its name here, and only then is its code loaded. */
export const screens = {
  GiftCardsScreen: () => (require('./GiftCardsScreen') as typeof import('./GiftCardsScreen')).GiftCardsScreen,
  PhysicalGiftCardsScreen: () =>
    (require('./PhysicalGiftCardsScreen') as typeof import('./PhysicalGiftCardsScreen')).PhysicalGiftCardsScreen,
  EGiftCardScreen: () => (require('./EGiftCardScreen') as typeof import('./EGiftCardScreen')).EGiftCardScreen,
};
