import chunk from 'lodash/chunk';
import uniqBy from 'lodash/uniqBy';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { Review, ReviewPhoto } from '@/data/reviewRecords';
import { bazaarvoice } from '@/data/reviews';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { FlatList, Image, StyleSheet, Text, View } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import { trackReviewsImageCarouselPress } from '@/ui/reviews';
import { getReviewQuery } from '../model/filters';
import { openPhotos } from './openPhotos';

/** `place` is the position of the photo in its review. It identifies the photo, because not all photos have an id. */
type CarouselPhoto = { review: Review; photo: ReviewPhoto; place: number };
/** `retries` counts how often the shopper has retried loading the reviews. */
type Props = {
  pc9?: string;
  contentLocale?: string;
  retries: number;
  /**
   * True while the content above the photos is loading. The photos are hidden during this time, because that content
   * would push them down.
   */
  isHeld: boolean;
  /**
   * True if the loaded reviews have photos. The carousel then reserves its space, so that the reviews below do not move
   * while the shopper is reading.
   */
  isExpected: boolean;
};

const getPhotoKey = ({ review, place }: CarouselPhoto) => `${review.id} ${place}`;

const reviewsPerPage = 16;
const minPhotosForColumns = 5;

/**
 * If there are only a few photos, all are large. Otherwise each large photo is followed by a column of two small ones.
 */
const arrangeInColumns = (photos: CarouselPhoto[]): CarouselPhoto[][] =>
  photos.length < minPhotosForColumns
    ? photos.map((photo) => [photo])
    : chunk(photos, 3).flatMap(([large, ...small]) => [large ? [large] : [], small].filter((column) => column.length));

/** The photos from all reviews of the product in the shopper's language. */
export function ReviewsImageCarousel({ pc9, contentLocale, retries, isHeld, isExpected }: Props) {
  const tr = useTr();
  const [photos, setPhotos] = useState<CarouselPhoto[]>([]);
  const [isAwaited, setIsAwaited] = useState(true);
  const nextPage = useRef<number | undefined>(1);
  const isLoading = useRef(false);

  async function load() {
    const page = nextPage.current;
    if (isLoading.current || !page) return;
    isLoading.current = true;
    const { ids, filter } = getReviewQuery(pc9, contentLocale);
    const query = { ids, filter: [...filter, 'HasPhotos:eq:true'], page, limit: reviewsPerPage };
    // If a page cannot be loaded, scrolling to the end again requests it again.
    const [reviewPage] = await bazaarvoice.fetchReviewDetails(query).catch(() => []);
    isLoading.current = false;
    setIsAwaited(false);
    if (!reviewPage) return;
    const newPhotos = reviewPage.reviews.flatMap((review) =>
      review.photos.map((photo, place) => ({ review, photo, place })),
    );
    nextPage.current = newPhotos.length ? page + 1 : undefined;
    setPhotos((current) => uniqBy([...current, ...newPhotos], getPhotoKey));
  }
  const loadIfEmpty = useEffectEvent(() => {
    if (photos.length === 0) void load();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each retry of the reviews also retries the photos
  useEffect(() => loadIfEmpty(), [retries]);

  if (isHeld || (photos.length === 0 && !(isAwaited && isExpected))) return null;
  const open = ({ review, place }: CarouselPhoto) => {
    trackReviewsImageCarouselPress(pc9);
    openPhotos(review, place);
  };
  return (
    <View style={styles.carousel}>
      <Text style={styles.title}>{tr.string(trKeys.Reviews.REVIEWS_WITH_IMAGES)}</Text>
      <FlatList
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.list}
        contentContainerStyle={styles.photos}
        data={arrangeInColumns(photos)}
        keyExtractor={([first]) => (first ? getPhotoKey(first) : '')}
        onEndReachedThreshold={0.5}
        onEndReached={photos.length < minPhotosForColumns ? undefined : load}
        renderItem={({ item: column, index }) => (
          <View style={styles.column}>
            {column.map((carouselPhoto) => (
              <Touchable
                key={getPhotoKey(carouselPhoto)}
                role="button"
                aria-label={`${tr.string(trKeys.Reviews.VIEW_FULL_IMAGE)}, ${carouselPhoto.review.user.name ?? ''}`}
                onPress={() => open(carouselPhoto)}
              >
                <Image
                  source={carouselPhoto.photo.normal}
                  resizeMode="cover"
                  style={photos.length < minPhotosForColumns || index % 2 === 0 ? styles.large : styles.small}
                />
              </Touchable>
            ))}
          </View>
        )}
      />
    </View>
  );
}

const photo = { backgroundColor: palette.skeletonGrey };
const photoSize = 121;

const styles = StyleSheet.create({
  carousel: { paddingBottom: 16, borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  title: { ...typography.meta, marginBottom: 12 },
  // The photos scroll to the edge of the screen, and not only to the margin of the text.
  list: { minHeight: photoSize, marginHorizontal: -24 },
  photos: { paddingLeft: 24, paddingRight: 14 },
  column: { gap: 10, marginRight: 10 },
  large: { ...photo, width: photoSize, height: photoSize },
  small: { ...photo, width: 55.5, height: 55.5 },
});
