import { carouselImgWidthRatio, productImgAspectRatio } from '@/commerce/images';

/** Sizes and settings that many screens share. */
export const helpers = {
  iconDefault: { width: 44, height: 44 },
  inlineIconDefault: { width: 16, height: 16 },
  productImageDimensions: { width: '100%', height: 222 },
  oneLineText: { numberOfLines: 1, ellipsizeMode: 'tail' },
  twoColumns: { flexDirection: 'row', alignItems: 'center' },
  twoColumnsLeft: { marginRight: 15, flex: 1 },
  twoColumnsRight: { marginLeft: 15, flex: 1 },
  carouselImgWidthRatio,
  productImgAspectRatio,
  androidStatusBarHeight: 25,
  skeletonAnimation: {
    useNativeDriver: true,
    animation: 'flash',
    easing: 'linear',
    duration: 4000,
    iterationCount: 'infinite',
  },
} as const;
