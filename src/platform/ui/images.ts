import { Image } from 'react-native';

export const images = {
  /** Rejects when the picture cannot be had. */
  async prefetch(url: string): Promise<void> {
    // The browser's side resolves with nothing.
    if ((await Image.prefetch(url)) === false) throw new Error(`Picture not loaded: ${url}`);
  },
  size: (url: string): Promise<{ width: number; height: number }> =>
    new Promise((resolve, reject) => Image.getSize(url, (width, height) => resolve({ width, height }), reject)),
};
