/** The screens of this folder by name. Each module is only loaded when its screen is opened. */
export const screens = {
  ProductDisplayScreen: () =>
    (require('./ProductDisplayScreen') as typeof import('./ProductDisplayScreen')).ProductDisplayScreen,
  ProductMoreDetailsScreen: () =>
    (require('./MoreDetailsScreen') as typeof import('./MoreDetailsScreen')).ProductMoreDetailsScreen,
  ImageZoomScreen: () => (require('./zoom/ImageZoomScreen') as typeof import('./zoom/ImageZoomScreen')).ImageZoomScreen,
  ProductSizeGuideScreen: () =>
    (require('./sizeGuide/ProductSizeGuideScreen') as typeof import('./sizeGuide/ProductSizeGuideScreen'))
      .ProductSizeGuideScreen,
};

export const popups = {
  AddToBagBottomSheet: () =>
    (require('./sheet/AddToBagBottomSheet') as typeof import('./sheet/AddToBagBottomSheet')).AddToBagBottomSheet,
  OpenWebPopup: () => (require('./sheet/OpenWebPopup') as typeof import('./sheet/OpenWebPopup')).OpenWebPopup,
};
