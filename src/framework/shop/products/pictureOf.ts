import type { ImageURISource } from '@/platform/ui';

/** The first picture that has an address. */
export const pictureOf = (images?: ImageURISource[]) => images?.find(({ uri }) => uri);
