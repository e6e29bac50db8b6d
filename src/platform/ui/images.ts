import { Image, type ImageSourcePropType, type ImageURISource } from 'react-native';
import { toPhoneUrl } from '@/platform/device/phoneUrls';

export const images = {
  /** A picture that comes with the app, by its address. The browser knows it as nothing else. */
  address: (picture: ImageSourcePropType): ImageURISource =>
    typeof picture === 'number' ? (Image.resolveAssetSource(picture) ?? {}) : (picture as ImageURISource),
  /** Rejects when the picture cannot be had. */
  async prefetch(url: string): Promise<void> {
    // The browser's side resolves with nothing.
    if ((await Image.prefetch(toPhoneUrl(url))) === false) throw new Error(`Picture not loaded: ${url}`);
  },
  size: (url: string): Promise<{ width: number; height: number }> =>
    new Promise((resolve, reject) =>
      Image.getSize(toPhoneUrl(url), (width, height) => resolve({ width, height }), reject),
    ),
};
