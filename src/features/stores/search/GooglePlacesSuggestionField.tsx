import { type ReactNode, useEffect, useRef, useState } from 'react';
import { extractLine1, toPlaceFormValues } from '@/commerce/stores/places';
import { VellsClient } from '@/core/client';
import { requestLocationPermission, showLocationOffAlert } from '@/core/permissions';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { type Place, type Prediction, places } from '@/platform/places';
import { ActivityIndicator, type StyleProp, StyleSheet, Text, type ViewStyle } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import {
  DefaultFieldTemplate,
  DropdownItem,
  type FieldProps,
  getFieldState,
  TextInputWithDropdown,
  type TextInputWithLabelProps,
  useReturnKey,
  withFieldWrapper,
} from '@/ui/forms';

export type SearchType = 'use address' | 'use location';

type Props = Omit<TextInputWithLabelProps, 'value' | 'errorMode' | 'onFocus' | 'onBlur' | 'onChangeText'> &
  FieldProps & {
    instruction?: string;
    maxSuggestions?: number;
    /** Draws the button that searches at the position of the phone. */
    renderCurrentLocationView?: () => ReactNode;
    searchType?: (type: SearchType) => void;
    /** Called when a place has been filled in. */
    onAutocomplete?: () => void;
    currentLocationClicked?: () => void;
    locationAllowed?: (answer: 'allow' | 'do not allow') => void;
    fieldStyle?: StyleProp<ViewStyle>;
    modalContainerStyle?: StyleProp<ViewStyle>;
  };

const { Error: errors, SelectYourStore } = trKeys;
const emptyPlace = { placeID: '', latitude: '', longitude: '' };

function PlaceField({
  fieldName,
  formik,
  instruction,
  maxSuggestions = 5,
  renderCurrentLocationView,
  searchType,
  onAutocomplete,
  currentLocationClicked,
  locationAllowed,
  fieldStyle,
  updateOnOtherFieldsChange: _isForTheWrapper,
  ...input
}: Props) {
  const tr = useTr();
  const returnKey = useReturnKey(fieldName);
  const { value, error, touched } = getFieldState(formik, fieldName);
  const [predictions, setPredictions] = useState<Prediction[]>([]);
  const [failure, setFailure] = useState<TextKey>();
  const [isLocating, setIsLocating] = useState(false);
  // `round` grows whenever the shopper types, selects a place or uses the phone's position. If it has changed when an
  // answer arrives, the answer is outdated and ignored.
  const round = useRef(0);
  useEffect(
    () => () => {
      round.current += 1;
    },
    [],
  );

  const startRound = () => {
    round.current += 1;
    const thisRound = round.current;
    setFailure(undefined);
    return () => thisRound === round.current;
  };

  /** Fills in a place. The text of the field comes last, because only this value starts the validation. */
  const setPlaceFields = ({ line1, ...place }: typeof emptyPlace & { line1?: string }) => {
    for (const [name, text] of Object.entries(place)) formik.setFieldValue(name, text, false);
    if (line1 !== undefined) formik.setFieldValue('line1', line1);
  };

  const fill = (place: Place, prediction?: Prediction) => {
    setPlaceFields(toPlaceFormValues(place, prediction));
    setPredictions([]);
    onAutocomplete?.();
  };

  const type = (text: string) => {
    const isNewest = startRound();
    // The place that was selected before does not belong to the new text, so it is removed.
    setPlaceFields(emptyPlace);
    formik.setFieldValue(fieldName, text);
    searchType?.('use address');
    places
      .getAutocompletePredictions(text, { type: 'regions', country: VellsClient.getInstance().getAppCountry() })
      .then(
        (newPredictions) => isNewest() && setPredictions(newPredictions),
        () => {},
      );
  };

  const pick = (prediction: Prediction) => {
    const isNewest = startRound();
    places.lookUpPlaceByID(prediction.placeID).then(
      (place) => isNewest() && fill(place, prediction),
      () => isNewest() && setFailure(errors.NETWORK_ERROR),
    );
  };

  async function locate() {
    const isNewest = startRound();
    currentLocationClicked?.();
    const isAllowed = await requestLocationPermission();
    if (!isNewest()) return;
    if (isAllowed) {
      setIsLocating(true);
      const place = await places
        .getCurrentPlace()
        .then(([likeliest]) => likeliest && places.lookUpPlaceByID(likeliest.placeID))
        .catch(() => undefined);
      setIsLocating(false);
      if (!isNewest()) return;
      if (!place) return setFailure(SelectYourStore.CHECK_PERMISSION);
      fill(place);
    } else showLocationOffAlert().catch(() => {});
    searchType?.('use location');
    locationAllowed?.(isAllowed ? 'allow' : 'do not allow');
  }

  return (
    <DefaultFieldTemplate {...{ error, touched, instruction, fieldStyle }}>
      <TextInputWithDropdown
        {...returnKey}
        {...input}
        value={String(value ?? '')}
        errorMode={touched && error !== undefined}
        onBlur={() => formik.setFieldTouched(fieldName)}
        onChangeText={type}
        items={predictions}
        maxItems={maxSuggestions}
        itemRender={(prediction, index) => (
          <DropdownItem
            key={prediction.placeID}
            index={index}
            listData={prediction}
            listIcon={SvgRes.LocationPinGray}
            renderListItem={(item) => <Text style={typography.metaBold}>{extractLine1(item)}</Text>}
            onPress={pick}
          />
        )}
      />
      {isLocating && (
        <ActivityIndicator aria-label={tr.string(SelectYourStore.CURRENT_LOCATION)} style={styles.location} />
      )}
      {renderCurrentLocationView && !isLocating && (
        <Touchable role="button" hitSlop={8} style={styles.location} onPress={locate}>
          {renderCurrentLocationView()}
        </Touchable>
      )}
      {failure && (
        <Text role="alert" aria-live="polite" style={typography.meta}>
          {tr.string(failure)}
        </Text>
      )}
    </DefaultFieldTemplate>
  );
}

/** An input for a town, region or postal code. It suggests matching places, and can use the position of the phone. */
export const GooglePlacesSuggestionField = withFieldWrapper(PlaceField);

const styles = StyleSheet.create({ location: { alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center' } });
