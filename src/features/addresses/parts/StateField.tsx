import { useState } from 'react';
import { getStateLabel, stateArray } from '@/commerce/regions';
import { useTr } from '@/i18n';
import type { Address } from '@/records/address';
import { getFieldState, PickerField } from '@/ui/forms';
import { useCountry } from '../useCountry';
import type { SpecialFieldProps } from './FormFields';

/**
 * Offers the states of this shop's country, and the first value, which may be a state of another country. Without it, a
 * shopper who has chosen a wrong state could not go back.
 */
export function StateField({ label, ...field }: SpecialFieldProps) {
  const tr = useTr();
  const [initialRegion] = useState(getFieldState(field.formik, field.fieldName).value as Address['region']);
  const { isocode } = useCountry(field.formik.values);
  return (
    <PickerField
      {...field}
      label={label}
      fieldTitle={label.replace('*', '')}
      items={stateArray.filter((state) => state.country === isocode || state.isocode === initialRegion?.isocode)}
      keyExtractor={(state) => state.isocode}
      valueExtractor={(state) => state.isocode}
      labelExtractor={(state) => getStateLabel(state, tr.currentLocale())}
      showPickerAsKeyboard
      withKeyboardOptions
    />
  );
}
