import type { ReactNode, Ref } from 'react';
import { useState } from 'react';
import { imgRes, SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Slider, StyleSheet, Text, View } from '@/platform/ui';
import { automation, format } from '@/ui/automation';
import { Checkbox, CheckboxPreset, type FieldHandle } from '@/ui/controls';
import { DefaultFieldTemplate, type FieldProps, getFieldState, TextInputField, withFieldWrapper } from '@/ui/forms';
import { StarLabels } from '../model/filters';
import { type ReviewForm, Title, YesNoQuestion } from './choices';
import { MAX_TITLE_LENGTH, MIN_REVIEW_BODY_LENGTH } from './review';

type Props = { formik: ReviewForm; children: ReactNode };

const testIds = automation.id.ReviewScreen;
const texts = trKeys.WriteReview;

const stars = [
  { count: 5, Picture: SvgRes.FiveStars },
  { count: 4, Picture: SvgRes.FourStars },
  { count: 3, Picture: SvgRes.ThreeStars },
  { count: 2, Picture: SvgRes.TwoStars },
  { count: 1, Picture: SvgRes.OneStars },
] as const;

/** The form fields for the reviewer's opinion. */
export function OpinionFields({ formik, children }: Props) {
  const tr = useTr();
  const [isTitleFocused, setIsTitleFocused] = useState(false);
  const { reviewTitle, review } = formik.values;
  const titleRoom = MAX_TITLE_LENGTH - reviewTitle.length;
  const missing = MIN_REVIEW_BODY_LENGTH - review.length;
  return (
    <>
      <Stars formik={formik} fieldName="overallRating" />
      <View>
        <Title testID={testIds.ReviewTitle}>{tr.string(texts.REVIEW_TITLE)}</Title>
        <TextInputField
          formik={formik}
          fieldName="reviewTitle"
          label={tr.string(texts.REVIEW_TITLE_FIELD)}
          maxLength={MAX_TITLE_LENGTH}
          autoCorrect={false}
          instruction={isTitleFocused ? tr.string(texts.REVIEW_TITLE_COUNTER, { count: titleRoom }) : undefined}
          automationId={testIds.ReviewTitleInput}
          onFocus={() => setIsTitleFocused(true)}
          onBlur={() => setIsTitleFocused(false)}
        />
        <TextInputField
          formik={formik}
          fieldName="review"
          label={tr.string(texts.REVIEW_FIELD)}
          hasMultipleLines
          autoCorrect={false}
          instruction={missing > 0 ? tr.string(texts.REVIEW_FIELD_COUNTER, { count: missing }) : undefined}
          automationId={testIds.ReviewTextContainer}
        />
        {children}
      </View>
      <YesNoQuestion
        formik={formik}
        fieldName="wouldYouRecommended"
        question={tr.string(texts.WOULD_YOU_RECOMMEND)}
        testID={testIds.WouldYouRecomand}
      />
      <Fit formik={formik} />
    </>
  );
}

function StarsBase({ ref, formik, fieldName, onFocus }: FieldProps & { ref?: Ref<FieldHandle> }) {
  const tr = useTr();
  const title = tr.string(texts.OVERALL_RATINGS);
  const { value, error, touched } = getFieldState(formik, fieldName);
  return (
    <View role="group" aria-label={title}>
      <Title testID={testIds.OverallRatingText}>{title}</Title>
      <DefaultFieldTemplate error={error} touched={touched}>
        {stars.map(({ count, Picture }, index) => (
          <Checkbox
            key={count}
            ref={index === 0 ? ref : undefined}
            preset={CheckboxPreset.circle}
            label={<Picture aria-hidden />}
            accessibilityLabel={tr.string(StarLabels[count])}
            isSelected={value === index}
            style={styles.stars}
            automationId={format(testIds.OverallRating, { index })}
            onFocus={onFocus}
            onDebouncedSelect={() => formik.setFieldValue(fieldName, index)}
          />
        ))}
      </DefaultFieldTemplate>
    </View>
  );
}

/** The wrapper lets the form scroll to this field if the rating is missing. */
const Stars = withFieldWrapper(StarsBase, { forceBlurPreviousField: true });

const minFit = 1;
const maxFit = 7;

function Fit({ formik }: { formik: ReviewForm }) {
  const tr = useTr();
  const { fit = minFit } = formik.values;
  const title = tr.string(texts.FIT);
  // The types of the slider only allow URLs, but it also accepts the app's own pictures.
  const pictures: object = { thumbImage: imgRes.sliderThumb, trackImage: imgRes.sliderLine };
  return (
    <View>
      <Title testID={testIds.Fit}>{title}</Title>
      <Slider
        {...pictures}
        aria-label={title}
        minimumValue={minFit}
        maximumValue={maxFit}
        step={1}
        value={fit}
        minimumTrackTintColor="#000000"
        maximumTrackTintColor="#000000"
        style={styles.slider}
        testID={testIds.FitSlider}
        onValueChange={(value) => formik.setFieldValue('fit', value)}
      />
      <View style={styles.ends}>
        <Text style={typography.meta} testID={testIds.VerySmall}>
          {tr.string(texts.VERY_SMALL)}
        </Text>
        <Text style={typography.meta} testID={testIds.VaryBig}>
          {tr.string(texts.VERY_BIG)}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  stars: { marginLeft: -13 },
  slider: { height: 44 },
  ends: { flexDirection: 'row', justifyContent: 'space-between' },
});
