import type { ImageSourcePropType } from '@/platform/ui';

/** The default pictures of the components. */
export const pictures = {
  arrow: require('../../assets/framework/arrow.png'),
  clear: require('../../assets/framework/clear.png'),
  bagImage: require('../../assets/framework/bagImage.png'),
  increaseImage: require('../../assets/framework/increaseImage.png'),
  decreaseImage: require('../../assets/framework/decreaseImage.png'),
  errorImage: require('../../assets/framework/errorImage.png'),
  heartImage: require('../../assets/framework/heartImage.png'),
  check: require('../../assets/framework/check.png'),
  payPal: require('../../assets/pictures/paypalLogo.png'),
  payPalWhite: require('../../assets/framework/payPalWhite.png'),
  search: require('../../assets/framework/search.png'),
  share: require('../../assets/framework/share.png'),
} satisfies Record<string, ImageSourcePropType>;
