import { extractPC9FromPC13 } from '@/commerce/sizes';
import type { WriteReviewRequest } from '@/data/reviews';
import { type TextKey, type Texts, trKeys } from '@/i18n';
import { textRules } from '@/platform/forms';
import { defineSchema, regexSchemaPresets } from '@/ui/forms';
import { HeightLabels, WeightLabels } from '../model/filters';

export const MAX_TITLE_LENGTH = 50;
export const MIN_REVIEW_BODY_LENGTH = 50;
export const maxPhotos = 6;

/** The values of the form. Unanswered questions are absent or empty. */
export type ReviewValues = {
  /** The index in the list of stars, which starts with 5 stars. So 0 means 5 stars, and 4 means 1 star. */
  overallRating: number | '';
  reviewTitle: string;
  review: string;
  wouldYouRecommended?: boolean;
  /** From 1 (very small) to 7 (very big). */
  fit?: number;
  name: string;
  location: string;
  email: string;
  age: string;
  height: string;
  weight: string;
  bodyType: string;
  sizeUsually: string;
  sizePurchased: string;
  employee?: boolean;
  /** Whether the terms are accepted. */
  submitting: boolean;
};

export const emptyReview: ReviewValues = {
  overallRating: '',
  reviewTitle: '',
  review: '',
  name: '',
  location: '',
  email: '',
  age: '',
  height: '',
  weight: '',
  bodyType: '',
  sizeUsually: '',
  sizePurchased: '',
  submitting: false,
};

const texts = trKeys.WriteReview;

export function validationFormSchema(tr: Texts) {
  const { email } = regexSchemaPresets(tr);
  return defineSchema({
    overallRating: textRules().required(tr.string(texts.RATING_REQUIRED)),
    reviewTitle: textRules()
      .trim()
      .required(tr.string(texts.REVIEW_TITLE_REQUIRED))
      .max(MAX_TITLE_LENGTH, tr.string(texts.ENTER_A_TITLE)),
    review: textRules()
      .trim()
      .required(tr.string(texts.REVIEW_REQUIRED))
      .min(MIN_REVIEW_BODY_LENGTH, tr.string(texts.ENTER_A_REVIEW)),
    name: textRules().trim().required(tr.string(texts.NAME_REQUIRED)),
    email: email.label(tr.string(trKeys.Form.EMAIL)).required(tr.string(texts.EMAIL_REQUIRED)),
    submitting: textRules().test('accepted', tr.string(texts.FIELD_CHECK), (value) => value === 'true'),
  });
}

type Option = { label: string; value: string };

/** The choices for the details about the reviewer, with the codes of the review service. */
export function reviewFields(tr: Texts): Record<'age' | 'height' | 'weight' | 'bodyType', Option[]> {
  const option = (label: string, value: string): Option => ({ label, value });
  const noAnswer = option(tr.string(texts.PREFER_NOT_TO_ANSWER), 'PreferNotAnswer');
  const ages = ['18-19', '20-24', '25-29', '30-34', '35-39', '40-44', '45-49', '50-54', '55-59'];
  // The labels come from the language tables, because Europeans do not use pounds.
  const measures = (labels: Readonly<Record<string, TextKey>>) => [
    ...Object.entries(labels).map(([value, label]) => option(tr.string(label), value)),
    noAnswer,
  ];
  return {
    age: [...ages.map((span) => option(span.replace('-', ' - '), span.replace('-', 'to'))), option('60+', 'Over60')],
    height: measures(HeightLabels),
    weight: measures(WeightLabels),
    bodyType: [
      option(tr.string(texts.BODY_TYPE_APPLE), 'Apple'),
      option(tr.string(texts.BODY_TYPE_CURVY), 'Curvy'),
      option(tr.string(texts.BODY_TYPE_FULL_FIGURED), 'FullFigured'),
      option(tr.string(texts.BODY_TYPE_HOURGLASS), 'Hourglass'),
      option(tr.string(texts.BODY_TYPE_LONG_AND_LEAN), 'LongAndLean'),
      option(tr.string(texts.BODY_TYPE_PEAR_SHAPED), 'PearShaped'),
      option(tr.string(texts.BODY_TYPE_SLENDER), 'Slender'),
      option(tr.string(texts.BODY_TYPE_PETITE), 'Petite'),
    ],
  };
}

/** Converts the form to a request. `photos` are the URLs that the service has returned for the uploaded photos. */
export function toReviewRequest(values: ReviewValues, skuCode = '', photos: string[] = []): WriteReviewRequest {
  const { age, height, weight, bodyType, sizeUsually, sizePurchased, employee, fit } = values;
  return {
    actionType: 'Submit',
    // All sizes of a colour share their reviews.
    productId: extractPC9FromPC13(skuCode),
    rating: 5 - Number(values.overallRating),
    reviewText: values.review,
    title: values.reviewTitle,
    isRecommended: values.wouldYouRecommended,
    userNickname: values.name,
    userEmail: values.email,
    agreedToTermsAndConditions: values.submitting,
    // If the reviewer has not touched the slider, the review contains no fit.
    additionalRatings: fit === undefined ? {} : { fit: String(fit) },
    additionalFields: {
      locations: values.location,
      age,
      height,
      weight,
      bodyType,
      sizeUsually,
      sizePurchased,
      employee: String(employee ?? ''),
    },
    photos,
  };
}
