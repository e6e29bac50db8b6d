/** A loader for each screen, by the name that opens it. */
export const screens = {
  GiftCardsScreen: () => (require('./GiftCardsScreen') as typeof import('./GiftCardsScreen')).GiftCardsScreen,
  PhysicalGiftCardsScreen: () =>
    (require('./PhysicalGiftCardsScreen') as typeof import('./PhysicalGiftCardsScreen')).PhysicalGiftCardsScreen,
  EGiftCardScreen: () => (require('./EGiftCardScreen') as typeof import('./EGiftCardScreen')).EGiftCardScreen,
};
