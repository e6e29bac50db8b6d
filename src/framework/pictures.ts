import type { ImageSourcePropType } from '@/platform/ui';

/** What the components show when they are given no picture. */
export const pictures: Record<'arrow' | 'clear', ImageSourcePropType> = {
  arrow: require('../../assets/framework/arrow.png'),
  clear: require('../../assets/framework/clear.png'),
};
