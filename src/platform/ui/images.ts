import { Image, type ImageSourcePropType, type ImageURISource } from 'react-native';
import { toPhoneUrl } from '@/platform/device/phoneUrls';

export const images = {
  /** Returns the URL of an image that is part of the app. In browsers, such an image already is a URL. */
  address: (picture: ImageSourcePropType): ImageURISource =>
    typeof picture === 'number' ? (Image.resolveAssetSource(picture) ?? {}) : (picture as ImageURISource),
  /** Rejects if the image cannot be loaded. */
  async prefetch(url: string): Promise<void> {
    // A loaded image gives true on phones and undefined in browsers, so only false is a failure.
    if ((await Image.prefetch(toPhoneUrl(url))) === false) throw new Error(`Picture not loaded: ${url}`);
  },
  size: (url: string): Promise<{ width: number; height: number }> =>
    new Promise((resolve, reject) =>
      Image.getSize(toPhoneUrl(url), (width, height) => resolve({ width, height }), reject),
    ),
};
