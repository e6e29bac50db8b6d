import { useState } from 'react';
import { getStateLabel, stateArray } from '@/commerce/regions';
import { useTr } from '@/i18n';
import type { Address } from '@/records/address';
import { getFieldState, PickerField } from '@/ui/forms';
import { useCountry } from '../useCountry';
import type { SpecialFieldProps } from './FormFields';

/** Offers the states of this shop's country and, if the address is in another country, also the states of that one. */
export function StateField({ label, ...field }: SpecialFieldProps) {
  const tr = useTr();
  const { isocode } = useCountry(field.formik.values);
  const [initialCountry] = useState(() => {
    const region = getFieldState(field.formik, field.fieldName).value as Address['region'];
    return stateArray.find((state) => state.isocode === region?.isocode)?.country;
  });
  return (
    <PickerField
      {...field}
      label={label}
      fieldTitle={label.replace('*', '')}
      items={stateArray.filter(({ country }) => country === isocode || country === initialCountry)}
      keyExtractor={(state) => state.isocode}
      valueExtractor={(state) => state.isocode}
      labelExtractor={(state) => getStateLabel(state, tr.currentLocale())}
      showPickerAsKeyboard
      withKeyboardOptions
    />
  );
}
