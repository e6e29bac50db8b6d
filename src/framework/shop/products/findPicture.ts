import type { ImageURISource } from '@/platform/ui';

/** Returns the first picture that has a URL. */
export const findPicture = (images?: ImageURISource[]) => images?.find(({ uri }) => uri);
