import type { ImageSourcePropType } from '@/platform/ui';

/** Kept apart from the other pictures, so that screens without payment do not load them. */
export const cardPictures = {
  amex: require('../../../assets/pictures/amex.png'),
  discover: require('../../../assets/pictures/discover.png'),
  mastercard: require('../../../assets/pictures/masterCard.png'),
  visa: require('../../../assets/pictures/visa.png'),
  creditCard: require('../../../assets/pictures/creditCard.png'),
} satisfies Record<string, ImageSourcePropType>;
