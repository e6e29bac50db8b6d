import { createAndLogVellsError } from '@/core/errors';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { photos as library } from '@/platform/photos';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { maxPhotos } from './review';

type Props = { photos: string[]; onChange: (change: (photos: string[]) => string[]) => void };

const testIds = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

export function PhotosField({ photos, onChange }: Props) {
  const tr = useTr();
  const add = async () => {
    try {
      const photo = await library.pickOne();
      if (photo) onChange((uris) => [...uris.filter((uri) => uri !== photo.uri), photo.uri].slice(0, maxPhotos));
    } catch (error) {
      // Some photos are stored in the cloud, and cannot be loaded without a connection.
      showErrorPopup(createAndLogVellsError({ devNote: 'A photo could not be read', error }));
    }
  };
  return (
    <View style={styles.photos}>
      <CTAButton
        preset={CTAButtonPreset.outlineLight}
        title={tr.string(texts.ADD_PHOTO).toUpperCase()}
        disabled={photos.length >= maxPhotos}
        automationId={testIds.AddPhotoButton}
        onDebouncedPress={add}
      />
      <Text style={typography.info} testID={testIds.AddUpTo}>
        {tr.string(texts.ADD_UP_TO)}
        {photos.length > 0 && tr.string(texts.PHOTOS_LEFT, { photos: maxPhotos - photos.length })}
      </Text>
      {photos.length > 0 && (
        <View style={styles.previews}>
          {photos.map((uri, index) => (
            <View key={uri}>
              <Image source={{ uri }} resizeMode="cover" style={styles.preview} />
              <Touchable
                role="button"
                aria-label={`${tr.string(trKeys.ImageAltText.REMOVE_PHOTO)} ${index + 1}`}
                hitSlop={10}
                style={styles.remove}
                onPress={() => onChange((uris) => uris.filter((otherUri) => otherUri !== uri))}
              >
                <SvgRes.CloseLight aria-hidden width={16} height={16} />
              </Touchable>
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  photos: { gap: 12, marginVertical: 12 },
  previews: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  preview: { width: 102, height: 102, backgroundColor: palette.skeletonGrey },
  remove: {
    position: 'absolute',
    top: 4,
    right: 4,
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.black,
  },
});
