import { useWindowDimensions } from '@/platform/ui';

/** For each button of a row that wraps: equally wide, or below each other where large letters would break their words. */
export const useSideBySide = () => ({ flexGrow: 1, flexBasis: 120 * useWindowDimensions().fontScale });
