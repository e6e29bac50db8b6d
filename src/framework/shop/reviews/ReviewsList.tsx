import { ScrollView } from '@/platform/ui';
import { type ReviewFields, ReviewItem, type ReviewItemProps, type ReviewStyles } from './ReviewItem';

type Shared = Pick<
  ReviewItemProps,
  'recommendedImage' | 'verifiedImage' | 'reviewIndicatorProps' | 'moreTextProps' | 'onHelpful' | 'onNotHelpful'
>;

type Props = Shared & {
  reviews: ReviewFields[];
  reviewStyle?: ReviewStyles;
  reviewItemProps?: ReviewItemProps;
};

export const ReviewsList = ({ reviews, reviewStyle, reviewItemProps, ...shared }: Props) => (
  <ScrollView style={{ flexBasis: 'auto' }}>
    {reviews.map((review, at) => (
      <ReviewItem
        // biome-ignore lint/suspicious/noArrayIndexKey: reviews have no other id
        key={at}
        {...review}
        {...reviewStyle}
        // These are set even if undefined, to override props of the same name in `review`.
        recommendedImage={shared.recommendedImage}
        verifiedImage={shared.verifiedImage}
        reviewIndicatorProps={shared.reviewIndicatorProps}
        moreTextProps={shared.moreTextProps}
        onHelpful={shared.onHelpful}
        onNotHelpful={shared.onNotHelpful}
        {...reviewItemProps}
      />
    ))}
  </ScrollView>
);
