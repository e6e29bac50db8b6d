import { translationKeys, useTr } from '@/i18n';
import { useDeprecation } from '../useDeprecation';
import { fieldKinds } from './fieldKinds';
import { SingleLineForm, type SingleLineFormProps } from './SingleLineForm';

const fieldsTypes = { promoCode: fieldKinds.text };

export function PromoForm({ fieldsOptions, ...props }: Omit<SingleLineFormProps, 'fieldsTypes'>) {
  useDeprecation('PromoForm');
  const tr = useTr();
  const texts = translationKeys.keel.promoForm;
  const promoCode = {
    placeholder: tr.string(texts.enterPromo),
    returnKeyType: 'go',
    autoCorrect: false,
    autoCapitalize: 'none',
    error: tr.string(texts.error),
    ...fieldsOptions?.promoCode,
  } as const;
  return <SingleLineForm {...props} fieldsTypes={fieldsTypes} fieldsOptions={{ ...fieldsOptions, promoCode }} />;
}
