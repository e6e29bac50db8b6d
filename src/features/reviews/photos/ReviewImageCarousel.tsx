import type { Review } from '@/data/reviewRecords';
import { palette } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, useWindowDimensions } from '@/platform/ui';
import { EdgeToEdgeRow, Touchable } from '@/ui/controls';
import { tappedImageInReview } from '@/ui/reviews';
import { openPhotos } from './openPhotos';

/** The photos of one review, side by side. */
export function ReviewImageCarousel({ review, pc9 }: { review: Review; pc9?: string }) {
  const tr = useTr();
  const side = useWindowDimensions().width / 3;
  if (!review.photos?.length) return null;
  return (
    <EdgeToEdgeRow style={styles.strip} contentContainerStyle={styles.photos}>
      {review.photos.map(({ id, normal }, index) => (
        <Touchable
          key={id || normal.uri}
          role="button"
          aria-label={`${tr.string(trKeys.Reviews.VIEW_FULL_IMAGE)}, ${index + 1}`}
          onPress={() => {
            tappedImageInReview(pc9);
            openPhotos(review);
          }}
        >
          <Image source={normal} resizeMode="cover" style={[styles.photo, { width: side, height: side }]} />
        </Touchable>
      ))}
    </EdgeToEdgeRow>
  );
}

const styles = StyleSheet.create({
  strip: { marginTop: 8 },
  photos: { gap: 8 },
  photo: { backgroundColor: palette.skeletonGrey },
});
