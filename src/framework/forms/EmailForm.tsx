import { textContentPresets } from '@/commerce/fieldHints';
import { translationKeys, useTr } from '@/i18n';
import { useDeprecation } from '../useDeprecation';
import { createEmailFieldKind } from './fieldKinds';
import { SingleLineForm, type SingleLineFormProps } from './SingleLineForm';

const fieldsTypes = { email: createEmailFieldKind() };

export function EmailForm({ fieldsOptions, ...props }: Omit<SingleLineFormProps, 'fieldsTypes'>) {
  useDeprecation('EmailForm');
  const tr = useTr();
  const texts = translationKeys.keel.emailForm;
  const email = {
    ...textContentPresets.email,
    returnKeyType: 'next',
    placeholder: tr.string(texts.placeholder),
    error: tr.string(texts.error),
  } as const;
  return <SingleLineForm {...props} fieldsTypes={fieldsTypes} fieldsOptions={{ email, ...fieldsOptions }} />;
}
