import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from '@/platform/ui';
import { Button } from '../Button';
import { useDeprecation } from '../useDeprecation';
import { Form, type FormProps } from './Form';
import type { FieldStyles } from './FormField';
import { FormLabelPosition } from './FormLabelPosition';
import { type OnSubmit, useSubmit } from './useSubmit';

export type SingleLineFormProps = Partial<
  Pick<FormProps, 'fieldsTypes' | 'fieldsOptions' | 'fieldsStyleConfig' | 'labelPosition' | 'value'>
> & {
  onSubmit?: OnSubmit;
  style?: StyleProp<ViewStyle>;
  submitButtonStyle?: StyleProp<ViewStyle>;
  submitTextStyle?: StyleProp<TextStyle>;
  submitText?: string;
};

/** Shows the fields and the submit button in one row. Later changes of the props that define the fields are ignored. */
export function SingleLineForm(props: SingleLineFormProps) {
  const { value, onSubmit, style, submitButtonStyle, submitTextStyle, submitText = 'Submit' } = props;
  useDeprecation('SingleLineForm');
  const { form, submit } = useSubmit(onSubmit);
  const [{ fieldsTypes = {}, fieldsOptions, fieldsStyleConfig, labelPosition }] = useState(props);
  const isButtonBelow = labelPosition === FormLabelPosition.Above;
  const button = (
    <Button
      title={submitText}
      color="surface"
      hitSlop={3}
      onPress={submit}
      style={[styles.submit, submitButtonStyle, isButtonBelow && styles.below]}
      titleStyle={submitTextStyle}
    />
  );
  return (
    <View>
      <View style={[styles.row, style]}>
        <Form
          ref={form}
          fieldsTypes={fieldsTypes}
          fieldsOptions={fieldsOptions}
          fieldsStyleConfig={{ ...rowFieldStyles, ...fieldsStyleConfig }}
          labelPosition={labelPosition}
          value={value}
          onGo={submit}
          style={styles.fields}
        />
        {!isButtonBelow && button}
      </View>
      {isButtonBelow && button}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 10 },
  fields: { flex: 1, flexDirection: 'row', alignItems: 'baseline', gap: 10 },
  field: { flex: 1 },
  /** As high as the button beside it. */
  textbox: { minHeight: 38, paddingVertical: 6 },
  submit: { width: 100, minHeight: 38, padding: 10, backgroundColor: '#EEE' },
  below: { marginLeft: 10, marginTop: -12 },
});

const rowFieldStyles: FieldStyles = {
  formGroup: { normal: styles.field, error: styles.field },
  textbox: { normal: styles.textbox, error: styles.textbox },
};
