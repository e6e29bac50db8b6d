import { getStateLabel, stateArray } from '@/commerce/regions';
import { useTr } from '@/i18n';
import { PickerField } from '@/ui/forms';
import { useCountry } from '../useCountry';
import type { SpecialFieldProps } from './FormFields';

/** Offers the states of the address's country. */
export function StateField({ label, ...field }: SpecialFieldProps) {
  const tr = useTr();
  const { isocode } = useCountry(field.formik.values);
  return (
    <PickerField
      {...field}
      label={label}
      fieldTitle={label.replace('*', '')}
      items={stateArray.filter(({ country }) => country === isocode)}
      keyExtractor={(state) => state.isocode}
      valueExtractor={(state) => state.isocode}
      labelExtractor={(state) => getStateLabel(state, tr.currentLocale())}
      showPickerAsKeyboard
      withKeyboardOptions
    />
  );
}
