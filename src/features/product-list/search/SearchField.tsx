import { useRef, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { keyboard, StyleSheet, TextInput, type TextInputInstance, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { useScreenEvents } from '@/ui/screen';

type Props = {
  componentId: string;
  value: string;
  /** Whether an empty field takes the focus when the screen appears. */
  takesFocus: boolean;
  isEditable: boolean;
  hasFoundNothing: boolean;
  onChange: (text: string) => void;
  onSubmit: () => unknown;
};

const { Field, FieldClose } = automation.id.Search;

export function SearchField({
  componentId,
  value,
  takesFocus,
  isEditable,
  hasFoundNothing,
  onChange,
  onSubmit,
}: Props) {
  const tr = useTr();
  const field = useRef<TextInputInstance>(null);
  const [isFocused, setIsFocused] = useState(false);
  useScreenEvents(componentId, {
    didAppear() {
      if (takesFocus && value === '') field.current?.focus();
    },
  });
  return (
    <View style={styles.area}>
      <View style={[styles.box, isFocused && styles.focused, hasFoundNothing && styles.error]}>
        <TextInput
          ref={field}
          role="searchbox"
          aria-label={tr.string(trKeys.Search.SEARCH_INPUT_PLACEHOLDER)}
          placeholder={tr.string(trKeys.Search.SEARCH_INPUT_PLACEHOLDER)}
          placeholderTextColor={palette.grey}
          returnKeyType="search"
          autoCorrect={false}
          editable={isEditable}
          value={value}
          testID={Field}
          style={styles.input}
          onChangeText={onChange}
          onSubmitEditing={onSubmit}
          onFocus={() => setIsFocused(true)}
          onBlur={() => {
            setIsFocused(false);
            keyboard.dismiss();
          }}
        />
        {value !== '' && (
          <Touchable
            role="button"
            aria-label={tr.string(trKeys.ImageAltText.CLEAR_SEARCH_RESULTS)}
            testID={FieldClose}
            onPress={() => onChange('')}
          >
            <SvgRes.CloseSmallDark aria-hidden />
          </Touchable>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { paddingHorizontal: 35 },
  box: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: 18,
    borderBottomWidth: 1,
    borderBottomColor: palette.borderGrey,
  },
  focused: { borderBottomColor: palette.black, borderBottomWidth: 2 },
  error: { borderBottomColor: palette.borderRed },
  // The line below the field shows the focus, so the browser's own outline is hidden.
  input: { ...typography.paragraph, flex: 1, alignSelf: 'stretch', outlineStyle: 'solid', outlineWidth: 0 },
});
