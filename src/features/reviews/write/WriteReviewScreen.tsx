import { useEffect, useEffectEvent, useState } from 'react';
import { filterImages } from '@/commerce/images';
import { createAndLogVellsError, isAnswerLost } from '@/core/errors';
import { navDismissOrPop } from '@/core/navigation';
import { vellsDataSource } from '@/data';
import { bazaarvoice } from '@/data/reviews';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { hashData, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { ErrorLabel, Ruler } from '@/ui/controls';
import { FormWrapper, SubmitButton, useForm } from '@/ui/forms';
import { showErrorPopup } from '@/ui/popups';
import { trackProductReviewSubmit, trackWriteReviewsScreen } from '@/ui/reviews';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, useStillHere, withScreenStyle } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { OpinionFields } from './OpinionFields';
import { PhotosField } from './PhotosField';
import { ReviewerFields } from './ReviewerFields';
import { emptyReview, type ReviewValues, toReviewRequest, validationFormSchema } from './review';
import { TermsField } from './TermsField';

type Entry = { skuCode?: string; skuColor?: string; styleName?: string; imageUrl?: string };
type Props = StyledScreenProps & {
  entry?: Entry;
  /**
   * The component id of the product page below this screen, if there is one. That page has the most complete data about
   * the product.
   */
  productComponentId?: string;
};
type ShownProduct = {
  name?: string;
  colorName?: string;
  merchantBadge?: string;
  image?: { url: string; altText?: string };
};

const testIds = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

function useProduct({ entry = {}, productComponentId }: Props): ShownProduct {
  const page = useAppSelector((state) => hashData(state, 'productHash', productComponentId ?? ''));
  const [merchantBadge, setMerchantBadge] = useState<string>();
  const { skuCode = '', skuColor, styleName, imageUrl } = entry;

  const readBadge = useEffectEvent(async () => {
    if (productComponentId) return;
    try {
      setMerchantBadge((await vellsDataSource.product.fetchProductDetails({ productId: skuCode })).merchantBadge);
    } catch (error) {
      createAndLogVellsError({ devNote: 'Error fetching Product Details', error });
    }
  });
  useEffect(() => {
    void readBadge();
  }, []);

  if (!productComponentId)
    return { name: styleName, colorName: skuColor, merchantBadge, image: imageUrl ? { url: imageUrl } : undefined };
  return { ...page, image: filterImages(page.galleryImageList?.galleryImage)[0] };
}

/**
 * Uploads each photo only once, even if the review is sent several times, unless the answer to the upload was lost. A
 * refused photo has no URL, and the review is sent without it.
 */
function createPhotoUploader() {
  const uploadedUrls = new Map<string, string | undefined>();
  return (photos: string[]) =>
    Promise.all(
      photos.map(async (uri) => {
        if (!uploadedUrls.has(uri)) uploadedUrls.set(uri, await bazaarvoice.uploadPhoto(uri).catch(ignoreRefusal));
        return uploadedUrls.get(uri);
      }),
    );
}

function ignoreRefusal(error: unknown) {
  if (isAnswerLost(error)) throw error;
  return undefined;
}

function Screen(props: Props) {
  const code = props.entry?.skuCode ?? '';
  const tr = useTr();
  const [photos, setPhotos] = useState<string[]>([]);
  const [sendPhotos] = useState(createPhotoUploader);
  const isStillHere = useStillHere();

  async function send(values: ReviewValues, lastFailure: unknown) {
    const urls = (await sendPhotos(photos)).filter((url) => url !== undefined);
    const submission = toReviewRequest(values, code, urls);
    const { hasErrors, errors } = await bazaarvoice.writeReview(submission);
    // The service refuses duplicates. If the answer to the last attempt was lost, a duplicate means that the review was
    // posted by that attempt. Otherwise the shopper has reviewed the product earlier.
    const isPosted = isAnswerLost(lastFailure) && errors.some(({ code }) => code === 'ERROR_DUPLICATE_SUBMISSION');
    if (hasErrors && !isPosted) {
      const uiMessageOverwrite = errors.map(({ message }) => message).join('\n');
      throw createAndLogVellsError({ devNote: 'The review was refused', uiMessageOverwrite });
    }
    return { ...submission, refused: photos.length - urls.length };
  }

  async function finish({ productId, rating, reviewText, refused }: Awaited<ReturnType<typeof send>>) {
    // Closing fails if the shopper has already left the screen, which does no harm.
    await navDismissOrPop(props).catch(() => {});
    ToastNotification(tr.string(refused ? texts.SUCCESS_WITHOUT_PHOTOS : texts.SUCCESS, { photos: refused }));
    trackProductReviewSubmit({ product_id: productId, review_body: reviewText, rating });
  }

  const formik = useForm<ReviewValues>({
    initialValues: emptyReview,
    validationSchema: () => validationFormSchema(tr),
    onSubmit(values, { setStatus }) {
      const lastFailure: unknown = formik.status;
      setStatus(undefined);
      return send(values, lastFailure).then(finish, (reason) => {
        const error = createAndLogVellsError({ devNote: 'Write review', error: reason });
        setStatus(error);
        if (isStillHere()) showErrorPopup(error);
      });
    },
  });

  const trackVisit = useEffectEvent(() => {
    if (code) trackWriteReviewsScreen(code);
  });
  useEffect(() => trackVisit(), []);

  return (
    <ScreenWrapper>
      <FormWrapper formik={formik} inputAccessoryViewID="WriteReviewForm" contentContainerStyle={styles.form}>
        <Product {...useProduct(props)} />
        <OpinionFields formik={formik}>
          <PhotosField photos={photos} onChange={setPhotos} />
          <ErrorLabel error={formik.status} />
        </OpinionFields>
        <ReviewerFields formik={formik} />
        <TermsField formik={formik} />
        <SubmitButton
          formik={formik}
          title={tr.string(texts.SUBMIT_REVIEW).toUpperCase()}
          automationId={testIds.SubmitReviewButton}
          style={styles.submit}
        />
      </FormWrapper>
    </ScreenWrapper>
  );
}

function Product({ name, colorName, merchantBadge, image }: ShownProduct) {
  const tr = useTr();
  return (
    <View>
      <View style={styles.product} testID={testIds.ProductContainer}>
        <Image
          source={image && { uri: image.url }}
          aria-label={image?.altText ?? ''}
          resizeMode="cover"
          style={styles.picture}
          testID={testIds.ProductImage}
        />
        <View style={styles.facts}>
          {Boolean(merchantBadge) && (
            <Text style={styles.badge} testID={testIds.ProductMerchantBadge}>
              {merchantBadge}
            </Text>
          )}
          <Text style={typography.metaBold} testID={testIds.ProductName}>
            {name}
          </Text>
          <Text style={typography.meta} testID={testIds.ProductColor}>
            {colorName}
          </Text>
        </View>
      </View>
      <Text style={styles.required} testID={testIds.RequiredFields}>
        {tr.string(texts.REQUIRED_FIELDS)}
      </Text>
      <Ruler />
    </View>
  );
}

export const WriteReviewScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.WRITE_A_REVIEW,
});

const styles = StyleSheet.create({
  form: { gap: 24, paddingTop: 16, paddingBottom: 48 },
  product: { flexDirection: 'row', gap: 16 },
  picture: { width: 120, height: 120, backgroundColor: palette.skeletonGrey },
  facts: { flex: 1, gap: 4 },
  badge: { ...typography.instruction, color: palette.grey },
  required: { ...typography.info, marginVertical: 16 },
  submit: { minHeight: 58 },
});
