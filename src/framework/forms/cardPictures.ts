import type { ImageSourcePropType } from '@/platform/ui';

/** Apart from the other pictures of the library, which screens load that know no cards. */
export const cardPictures = {
  amex: require('../../../assets/pictures/amex.png'),
  discover: require('../../../assets/pictures/discover.png'),
  mastercard: require('../../../assets/pictures/masterCard.png'),
  visa: require('../../../assets/pictures/visa.png'),
  creditCard: require('../../../assets/pictures/creditCard.png'),
} satisfies Record<string, ImageSourcePropType>;
