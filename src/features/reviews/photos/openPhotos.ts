import { navShowModal } from '@/core/navigation';
import type { Review } from '@/data/reviewRecords';

export const openPhotos = (review: Review, initialImageIndex?: number): void => {
  const passProps = { review, initialImageIndex };
  navShowModal({ name: 'ProductReviewImageScreen', passProps }).catch(() => {});
};
