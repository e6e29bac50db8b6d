import { useState } from 'react';
import { type StyleProp, View, type ViewStyle } from '@/platform/ui';
import { Button, type ButtonProps } from '../Button';
import { useDeprecation } from '../useDeprecation';
import { type FieldOptions, Form, type FormProps } from './Form';
import { type OnSubmit, useSubmit } from './useSubmit';

type Props = Pick<FormProps, 'fieldsTypes' | 'fieldsOptions' | 'fieldsStyleConfig' | 'labelPosition' | 'value'> & {
  name: string;
  button: ButtonProps;
  onSubmit?: OnSubmit;
  style?: StyleProp<ViewStyle>;
};

/** The base of the ready-made forms. The return key moves the focus to the next field. */
export function BaseForm({ name, fieldsTypes, fieldsOptions, value, button, onSubmit, style, ...look }: Props) {
  useDeprecation(name);
  const { form, submit } = useSubmit(onSubmit);
  const [start] = useState(value);
  const typed = Object.keys(fieldsTypes).filter((field) => !fieldsTypes[field]?.isCheckbox);
  const leading = typed.map((field, at): [string, FieldOptions] => {
    const next = typed[at + 1];
    const lead = next && {
      submitBehavior: 'submit' as const,
      onSubmitEditing: () => form.current?.getComponent(next)?.input?.focus(),
    };
    return [field, { returnKeyType: 'next', ...lead, ...fieldsOptions?.[field] }];
  });
  return (
    <View style={style}>
      <Form
        {...look}
        ref={form}
        fieldsTypes={fieldsTypes}
        fieldsOptions={{ ...fieldsOptions, ...Object.fromEntries(leading) }}
        value={start}
      />
      <Button size="large" {...button} onPress={submit} />
    </View>
  );
}
