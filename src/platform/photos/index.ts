import { launchImageLibraryAsync, UIImagePickerPreferredAssetRepresentationMode } from 'expo-image-picker';
import { stage } from '@/platform/stage';
import { fileOf } from './file';

export type Photo = { uri: string };

export const photos = {
  /** From the phone's library, in the browser from a file; null when nothing was chosen. */
  async pickOne(): Promise<Photo | null> {
    const scripted = await stage.answer<Photo | null | undefined>('photos', 'pickOne', [], undefined);
    if (scripted !== undefined) return scripted;
    // Tests in Node have no picker, which then answers nothing at all.
    const chosen = await launchImageLibraryAsync({
      mediaTypes: 'images',
      quality: 0.8,
      // iPhones otherwise hand out their own format as it is, with the place where the photo was taken.
      preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
    });
    const photo = chosen?.assets?.[0];
    return photo ? { uri: photo.uri } : null;
  },

  /** For a form that sends the photo. */
  fileOf,
};
