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
import { type Draft, findDraft, forgetDraft, keepDraft } from './drafts';
import { Opinion } from './Opinion';
import { Photos } from './Photos';
import { Reviewer } from './Reviewer';
import { type ReviewValues, submissionOf, validationFormSchema } from './review';
import { Terms } from './Terms';

type Entry = { skuCode?: string; skuColor?: string; styleName?: string; imageUrl?: string };
type Props = StyledScreenProps & {
  entry?: Entry;
  /** The page of the product, if there is one behind this screen: it knows the product best. */
  productComponentId?: string;
};
type Shown = { name?: string; colorName?: string; merchantBadge?: string; image?: { url: string; altText?: string } };

const ids = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

function useProduct({ entry = {}, productComponentId }: Props): Shown {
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

/** Gives each photo to the service once, however often the review is sent. */
function createPhotoSender() {
  const sent = new Map<string, string>();
  return (photos: string[]) =>
    Promise.all(
      photos.map(async (uri) => {
        const url = sent.get(uri) ?? (await bazaarvoice.uploadPhoto(uri));
        sent.set(uri, url);
        return url;
      }),
    );
}

/** What has been typed stays until the service has taken it, also when the form is closed or the app has ended. */
function Screen(props: Props) {
  const [draft, setDraft] = useState<Draft>();
  const begin = useEffectEvent(() => findDraft(codeOf(props)).then(setDraft));
  useEffect(() => void begin(), []);
  return <ScreenWrapper>{draft && <Form {...props} draft={draft} />}</ScreenWrapper>;
}

const codeOf = ({ entry }: Props) => entry?.skuCode ?? '';

function Form({ draft, ...props }: Props & { draft: Draft }) {
  const code = codeOf(props);
  const tr = useTr();
  const [photos, setPhotos] = useState(draft.photos);
  const [sendPhotos] = useState(createPhotoSender);
  const isStillHere = useStillHere();

  async function send(values: ReviewValues, lastFailure: unknown) {
    const submission = submissionOf(values, code, await sendPhotos(photos));
    const { hasErrors, errors, hoursToPost } = await bazaarvoice.writeReview(submission);
    // It had arrived, though the answer was lost. Otherwise the service has an older one, and does not take this one.
    const isThere = isAnswerLost(lastFailure) && errors.some(({ code }) => code === 'ERROR_DUPLICATE_SUBMISSION');
    if (hasErrors && !isThere) {
      const uiMessageOverwrite = errors.map(({ message }) => message).join('\n');
      throw createAndLogVellsError({ devNote: 'The review was refused', uiMessageOverwrite });
    }
    return { ...submission, hoursToPost };
  }

  async function finish({ productId, rating, reviewText, hoursToPost: hours }: Awaited<ReturnType<typeof send>>) {
    forgetDraft(code);
    // Who has left in the meantime needs nothing closed.
    await navDismissOrPop(props).catch(() => {});
    ToastNotification(hours ? tr.string(texts.SUCCESS_LATER, { hours }) : tr.string(texts.SUCCESS));
    trackProductReviewSubmit({ product_id: productId, review_body: reviewText, rating });
  }

  const formik = useForm<ReviewValues>({
    initialValues: draft.values,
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

  const { values } = formik;
  useEffect(() => keepDraft(code, { values, photos }), [code, values, photos]);

  const tellVisit = useEffectEvent(() => {
    if (code) trackWriteReviewsScreen(code);
  });
  useEffect(() => tellVisit(), []);

  return (
    <FormWrapper formik={formik} inputAccessoryViewID="WriteReviewForm" contentContainerStyle={styles.form}>
      <Product {...useProduct(props)} />
      <Opinion formik={formik}>
        <Photos photos={photos} onChange={setPhotos} />
        <ErrorLabel error={formik.status} />
      </Opinion>
      <Reviewer formik={formik} />
      <Terms formik={formik} />
      <SubmitButton
        formik={formik}
        title={tr.string(texts.SUBMIT_REVIEW).toUpperCase()}
        automationId={ids.SubmitReviewButton}
        style={styles.submit}
      />
    </FormWrapper>
  );
}

function Product({ name, colorName, merchantBadge, image }: Shown) {
  const tr = useTr();
  return (
    <View>
      <View style={styles.product} testID={ids.ProductContainer}>
        <Image
          source={image && { uri: image.url }}
          aria-label={image?.altText ?? ''}
          resizeMode="cover"
          style={styles.picture}
          testID={ids.ProductImage}
        />
        <View style={styles.facts}>
          {Boolean(merchantBadge) && (
            <Text style={styles.badge} testID={ids.ProductMerchantBadge}>
              {merchantBadge}
            </Text>
          )}
          <Text style={typography.metaBold} testID={ids.ProductName}>
            {name}
          </Text>
          <Text style={typography.meta} testID={ids.ProductColor}>
            {colorName}
          </Text>
        </View>
      </View>
      <Text style={styles.required} testID={ids.RequiredFields}>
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
