import { useWindowDimensions } from '@/platform/ui';

/** Style for each button of a row: equally wide, or below each other if a large font would break the words. */
export const useRowButtonStyle = () => ({ flexGrow: 1, flexBasis: 120 * useWindowDimensions().fontScale });
