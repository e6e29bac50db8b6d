import type { ImageURISource } from '@/platform/ui';

/** Returns the first picture that has an address. */
export const findPicture = (images?: ImageURISource[]) => images?.find(({ uri }) => uri);
