import { type ComponentProps, type ReactNode, useEffect, useState } from 'react';
import { getSpokenLabel } from '@/commerce/fieldHints';
import { fontFamily, palette, typography } from '@/design/theme';
import { useTr } from '@/i18n';
import { Animated, StyleSheet, Text, TextInput, useWindowDimensions, View } from '@/platform/ui';
import { useDescriptionProps } from './DefaultFieldTemplate';
import { TopOfKeyboard } from './TopOfKeyboard';

const { grey, black, red } = palette;

export type InputProps = Omit<ComponentProps<typeof TextInput>, 'value' | 'style' | 'testID'> & {
  label?: string;
  value?: string;
  errorMode?: boolean;
  infoText?: string;
  /** Keeps the line below the text even if the text cannot be edited. */
  underlineReqiredIfDisabled?: boolean;
  /** Formats the text while the input is not focused, for example with asterisks instead of digits. */
  formatWhenBlurred?: (text: string) => string;
  automationId?: string;
  /** Surrounds the text with a tall box, instead of drawing a line below it. */
  isBoxed?: boolean;
};

type Props = InputProps & {
  /** Shown before the text while the input is focused or has a value. */
  prefix?: string;
  children?: ReactNode;
};

/** A text input with a label that covers the empty input, and moves up when the shopper starts to write. */
export function LabelledInput({
  label,
  value = '',
  errorMode = false,
  infoText,
  underlineReqiredIfDisabled = false,
  formatWhenBlurred,
  automationId,
  isBoxed = false,
  prefix,
  children,
  accessibilityLabel = label,
  inputAccessoryViewID,
  onFocus,
  onBlur,
  ...input
}: Props) {
  const tr = useTr();
  const messages = useDescriptionProps();
  const [isFocused, setIsFocused] = useState(false);
  const isRaised = isFocused || value !== '';
  // The space for the label is padding of the input, so that the input's touch area is large enough.
  const labelRoom = 8 + labelHeight * useWindowDimensions().fontScale;
  const labelFall = labelRoom - 2;
  const [rise] = useState(() => new Animated.Value(isRaised ? 0 : labelFall));
  useEffect(() => {
    Animated.timing(rise, { toValue: isRaised ? 0 : labelFall, duration: 150, useNativeDriver: true }).start();
  }, [rise, isRaised, labelFall]);

  const isFixed = input.editable === false;
  return (
    <View>
      <View
        style={[
          styles.row,
          isBoxed && styles.box,
          isFocused && styles.focused,
          errorMode && styles.refused,
          isFocused && errorMode && styles.focusedRefused,
          isFixed && !underlineReqiredIfDisabled && styles.unruled,
        ]}
      >
        {isRaised && Boolean(prefix) && (
          <Text style={[styles.prefix, { paddingTop: labelRoom + 2 }]}>{` ${prefix} `}</Text>
        )}
        <TextInput
          {...input}
          value={isFocused || !formatWhenBlurred ? value : formatWhenBlurred(value)}
          inputAccessoryViewID={inputAccessoryViewID}
          testID={automationId}
          aria-label={getSpokenLabel(tr, accessibilityLabel)}
          {...{ 'aria-invalid': errorMode, ...messages }}
          style={[
            styles.input,
            { paddingTop: labelRoom },
            isFixed && underlineReqiredIfDisabled && styles.fixed,
            isBoxed && styles.boxText,
          ]}
          onFocus={(event) => {
            setIsFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setIsFocused(false);
            onBlur?.(event);
          }}
        />
        {children}
        <Animated.Text
          aria-hidden
          accessible={false}
          numberOfLines={1}
          style={[styles.label, isBoxed && styles.boxText, { transform: [{ translateY: rise }] }]}
        >
          {label}
        </Animated.Text>
      </View>
      {Boolean(infoText) && <Text style={styles.info}>{infoText}</Text>}
      {isFocused && Boolean(inputAccessoryViewID) && <TopOfKeyboard inputAccessoryViewID={inputAccessoryViewID} />}
    </View>
  );
}

const labelTextStyle = { ...typography.meta, fontFamily: fontFamily.arial, color: grey };
/** Height of the label at the phone's normal font size. */
const labelHeight = labelTextStyle.lineHeight;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', borderBottomWidth: 1, borderColor: grey },
  box: { height: 150, borderWidth: 2, borderBottomWidth: 2, borderRadius: 20, backgroundColor: palette.white },
  boxText: { marginTop: 8, paddingHorizontal: 16, textAlign: 'center', textAlignVertical: 'top' },
  focused: { borderColor: black, boxShadow: `0px 1px 0px ${black}` },
  refused: { borderColor: red },
  focusedRefused: { boxShadow: `0px 1px 0px ${red}` },
  unruled: { borderBottomWidth: 0 },
  label: { ...labelTextStyle, position: 'absolute', left: 0, right: 0, top: 0, pointerEvents: 'none' },
  prefix: { ...labelTextStyle, fontSize: 16, marginRight: 16, alignSelf: 'center', paddingBottom: 10 },
  input: {
    flex: 1,
    minWidth: 0,
    paddingBottom: 10,
    paddingHorizontal: 0,
    fontFamily: fontFamily.arial,
    fontSize: 16,
    letterSpacing: 1,
    color: black,
    // The line below the input shows the focus, so the browser's outline is hidden.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  fixed: { ...labelTextStyle, fontSize: 16 },
  info: labelTextStyle,
});
