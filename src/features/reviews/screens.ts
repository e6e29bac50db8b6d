/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  ProductReviewsScreen: () =>
    (require('./list/ProductReviewsScreen') as typeof import('./list/ProductReviewsScreen')).ProductReviewScreen,
  ProductReviewsFilterScreen: () =>
    (require('./filter/ProductReviewFilterScreen') as typeof import('./filter/ProductReviewFilterScreen'))
      .ProductReviewFilterScreen,
  ProductReviewImageScreen: () =>
    (require('./photos/ProductReviewImageScreen') as typeof import('./photos/ProductReviewImageScreen'))
      .ProductReviewImageScreen,
  ZoomableReviewImageScreen: () =>
    (require('./photos/ZoomableReviewImageScreen') as typeof import('./photos/ZoomableReviewImageScreen'))
      .ZoomableReviewImageScreen,
  WriteReviewScreen: () =>
    (require('./write/WriteReviewScreen') as typeof import('./write/WriteReviewScreen')).WriteReviewScreen,
};
