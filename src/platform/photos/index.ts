import { launchImageLibraryAsync, UIImagePickerPreferredAssetRepresentationMode } from 'expo-image-picker';
import { stage } from '@/platform/stage';
import { fileOf } from './file';

export type Photo = { uri: string };

export const photos = {
  /**
   * Opens the phone's photo library, or a file dialog in the browser. Resolves to null if the shopper chooses no photo.
   */
  async pickOne(): Promise<Photo | null> {
    const scripted = await stage.answer<Photo | null | undefined>('photos', 'pickOne', [], undefined);
    if (scripted !== undefined) return scripted;
    // Resolves to undefined in unit tests, which have no photo library.
    const result = await launchImageLibraryAsync({
      mediaTypes: 'images',
      quality: 0.8,
      // Without this option, iPhones return the original file, in Apple's own format and with the place where the photo
      // was taken.
      preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    });
    const photo = result?.assets?.[0];
    return photo ? { uri: photo.uri } : null;
  },

  /** Returns the photo in a form that can be uploaded. */
  fileOf,
};
