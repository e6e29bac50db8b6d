import type { ReactNode, Ref } from 'react';
import { StyleSheet, View } from '@/platform/ui';
import { Checkbox, CheckboxPreset, type CheckboxProps, type FieldHandle } from '@/ui/controls';
import { DefaultFieldTemplate, type FieldFrameProps, useDescriptionProps } from './DefaultFieldTemplate';
import { type FieldProps, getFieldState } from './types';
import { withFieldWrapper } from './withFieldWrapper';

type Props = Omit<CheckboxProps, 'ref' | 'isSelected' | 'preset' | 'onDebouncedSelect'> &
  FieldProps &
  Pick<FieldFrameProps, 'fieldStyle' | 'instruction'> & {
    ref?: Ref<FieldHandle>;
    /** The checkbox is ticked if the form's value is false. */
    revertFieldValue?: boolean;
    chekboxLayoutPreset?: CheckboxPreset;
    errorAnimation?: boolean;
    /**
     * Text beside the checkbox. Use it instead of `label` for texts with links, because a press on a link must not tick
     * the checkbox.
     */
    textWithLinks?: ReactNode;
    /** Replaces the default action, which toggles the value. */
    onDebouncedSelect?: () => unknown;
  };

const DescribedCheckbox = (props: CheckboxProps) => <Checkbox {...props} descriptionProps={useDescriptionProps()} />;

function CheckboxFieldBase({
  fieldName,
  formik,
  revertFieldValue = false,
  chekboxLayoutPreset = CheckboxPreset.square,
  fieldStyle,
  instruction,
  errorAnimation,
  textWithLinks,
  onDebouncedSelect,
  updateOnOtherFieldsChange: _isForTheWrapper,
  ...box
}: Props) {
  const { value, error, touched } = getFieldState(formik, fieldName);
  const isSet = Boolean(value);
  return (
    <DefaultFieldTemplate {...{ error, touched, instruction, fieldStyle, errorAnimation }}>
      <View style={Boolean(textWithLinks) && styles.row}>
        <DescribedCheckbox
          {...box}
          style={[!box.inline && styles.aligned, box.style]}
          preset={chekboxLayoutPreset}
          isSelected={isSet !== revertFieldValue}
          onDebouncedSelect={onDebouncedSelect ?? (() => formik.setFieldValue(fieldName, !isSet))}
        />
        {textWithLinks}
      </View>
    </DefaultFieldTemplate>
  );
}

export const CheckboxField = withFieldWrapper(CheckboxFieldBase, { forceBlurPreviousField: true });

/** The touch area of a checkbox is larger than its mark. The negative margin aligns the mark with the other fields. */
const styles = StyleSheet.create({
  aligned: { marginLeft: -13 },
  row: { flexDirection: 'row', alignItems: 'flex-start' },
});
