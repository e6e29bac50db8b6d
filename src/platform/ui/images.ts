import { Image, type ImageSourcePropType, type ImageURISource } from 'react-native';
import { toPhoneUrl } from '@/platform/device/phoneUrls';

export const images = {
  /** Returns the address of a picture that is part of the app. In browsers, such a picture is already an address. */
  address: (picture: ImageSourcePropType): ImageURISource =>
    typeof picture === 'number' ? (Image.resolveAssetSource(picture) ?? {}) : (picture as ImageURISource),
  /** Rejects if the picture cannot be loaded. */
  async prefetch(url: string): Promise<void> {
    // In browsers, this resolves to undefined if the picture is loaded.
    if ((await Image.prefetch(toPhoneUrl(url))) === false) throw new Error(`Picture not loaded: ${url}`);
  },
  size: (url: string): Promise<{ width: number; height: number }> =>
    new Promise((resolve, reject) =>
      Image.getSize(toPhoneUrl(url), (width, height) => resolve({ width, height }), reject),
    ),
};
