import { use, useEffect, useState } from 'react';
import { findRegion } from '@/commerce/regions';
import { normaliseTypography } from '@/commerce/text';
import { useRadarAutocomplete as isSearchedNearby } from '@/core/featureFlags';
import { getAddressSuggestions, getCurrentCoordinates } from '@/core/location';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { edition } from '@/env';
import type { Address as Suggestion } from '@/platform/geofencing';
import { Text } from '@/platform/ui';
import {
  DefaultFieldTemplate,
  DropdownItem,
  FormNavContext,
  getFieldState,
  TextInputWithDropdown,
  textContentPresets,
  useReturnKey,
  withFieldWrapper,
} from '@/ui/forms';
import { CheckoutStyles } from '@/ui/styles';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { useCountry } from '../useCountry';
import type { SpecialFieldProps } from './FormFields';

// `isSearchedNearby` is a feature flag. It is imported under another name, because its own name looks like a React
// hook.
const fetchSuggestions = (text: string, coordinates: object, isocode: string) =>
  getAddressSuggestions(text, coordinates, isocode, isSearchedNearby());

function SuggestionField({ fieldName, formik, onFocus, ...input }: SpecialFieldProps & { onFocus?: () => void }) {
  const { next, focusedFieldName } = use(FormNavContext);
  const returnKey = useReturnKey(fieldName);
  const { value, error, touched } = getFieldState(formik, fieldName);
  const { isocode } = useCountry(formik.values);
  const [coordinates, setCoordinates] = useState({});
  const { answer: suggestions = [], ask } = useLatestAnswer<Suggestion[]>();
  useEffect(() => {
    getCurrentCoordinates().then(setCoordinates, () => {});
  }, []);

  const type = (typed: string) => {
    const text = normaliseTypography(typed);
    formik.setFieldValue(fieldName, text);
    if (text !== value) void ask(fetchSuggestions(text, coordinates, isocode));
  };

  const choose = ({ addressLabel, postalCode, city, stateCode }: Suggestion) => {
    const region = stateCode && edition().isRegionRequired && { region: findRegion(isocode, stateCode) };
    // Sets all values at once. One by one, each would be validated together with the old values of the others.
    formik.setValues((values: object) => ({
      ...values,
      [fieldName]: normaliseTypography(addressLabel),
      postalCode,
      town: normaliseTypography(city),
      ...region,
    }));
    void ask(Promise.resolve([]));
    next();
  };

  return (
    <DefaultFieldTemplate error={error} touched={touched}>
      <TextInputWithDropdown
        {...textContentPresets.address}
        {...returnKey}
        {...input}
        value={String(value ?? '')}
        errorMode={touched && error !== undefined}
        accessibilityHint={touched ? error : undefined}
        onFocus={onFocus}
        onBlur={() => formik.setFieldTouched(fieldName)}
        onChangeText={type}
        // The suggestions stay open while the shopper moves through them with the keyboard, until another field gets
        // the focus.
        items={focusedFieldName === fieldName ? suggestions : []}
        itemRender={(suggestion, index) => (
          <DropdownItem
            key={`${suggestion.addressLabel} ${suggestion.postalCode}`}
            index={index}
            listData={suggestion}
            listIcon={SvgRes.LocationPinGray}
            renderListItem={(item) => (
              <Text numberOfLines={1} style={CheckoutStyles.autoCompleteRowTextMain}>
                {`${item.addressLabel}, ${item.city}, `}
                <Text style={typography.meta}>{item.country}</Text>
              </Text>
            )}
            onPress={choose}
          />
        )}
      />
    </DefaultFieldTemplate>
  );
}

/** The first line of an address. A suggestion also fills in the town, the postal code and, where needed, the state. */
export const AddressSuggestionField = withFieldWrapper(SuggestionField);
