import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import {
  Animated,
  Image,
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  StyleSheet,
  Text,
  TextInput,
  type TextInputInstance,
  type TextInputProps,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewInstance,
  type ViewStyle,
} from '@/platform/ui';
import { grays } from '../palette';
import { pictures } from '../pictures';

export type SearchBarHandle = { focusInput(): void };
type FocusHandler = (input: TextInputInstance | null, container: ViewInstance | null) => void;

export type SearchBarProps = CancelProps &
  LocatorProps & {
    ref?: Ref<SearchBarHandle>;
    /** Only the initial text: later changes are ignored. */
    initialValue?: string;
    placeholder?: string;
    accessibilityLabel?: string;
    clearButtonMode?: TextInputProps['clearButtonMode'];
    /** Props for the text input. They override those that the search bar sets. */
    inputProps?: TextInputProps;
    showSearchIcon?: boolean;
    searchIcon?: ImageSourcePropType;
    clearIcon?: ImageSourcePropType;
    showRightBtnIcon?: boolean;
    rightBtnIcon?: ImageSourcePropType;
    rightBtnAccessibilityLabel?: string;
    /** If missing, the right button submits the text. */
    onRightBtnPress?: () => void;
    showCancel?: true | 'left' | 'right';
    /** If false, the cancel button is visible only while the input has the focus. */
    cancelButtonAlwaysVisible?: boolean;
    cancelButtonWidth?: number;
    renderCancelButton?: () => ReactNode;
    showLocator?: boolean;
    shouldClearOnSubmit?: boolean;
    onChange?: (text: string) => void;
    onSubmit?: (text: string) => void;
    onCancel?: () => void;
    onFocus?: FocusHandler;
    onBlur?: FocusHandler;
    style?: StyleProp<ViewStyle>;
    containerStyle?: StyleProp<ViewStyle>;
    inputTextStyle?: StyleProp<TextStyle>;
    searchIconStyle?: StyleProp<ImageStyle>;
    clearIconStyle?: StyleProp<ImageStyle>;
    clearIconWrapper?: StyleProp<ViewStyle>;
    rightBtnStyle?: StyleProp<ViewStyle>;
    rightBtnIconStyle?: StyleProp<ImageStyle>;
  };

type CancelProps = {
  cancelTitle?: string;
  cancelTitleStyle?: StyleProp<TextStyle>;
  cancelImage?: ImageSourcePropType;
  cancelImageStyle?: StyleProp<ImageStyle>;
  cancelImageBoxStyle?: StyleProp<ViewStyle>;
  cancelContainerStyle?: StyleProp<ViewStyle>;
};

type LocatorProps = {
  locateIcon?: ImageSourcePropType;
  locateIconStyle?: StyleProp<ImageStyle>;
  onLocateButtonPress?: () => void;
};

const { search, clear } = translationKeys.keel.search.actions;

export function SearchBar({
  ref,
  shouldClearOnSubmit = true,
  cancelButtonWidth = 75,
  showCancel,
  ...props
}: SearchBarProps) {
  const { onChange, onSubmit, onRightBtnPress, clearButtonMode = 'never', cancelButtonAlwaysVisible } = props;
  const tr = useTr();
  const input = useRef<TextInputInstance>(null);
  const container = useRef<ViewInstance>(null);
  const [value, setValue] = useState(props.initialValue ?? '');
  const [isFocused, setFocused] = useState(false);
  // Stays true until the closing animation of the cancel button has finished.
  const [isCancelShown, setCancelShown] = useState(false);
  const [cancelWidth] = useState(() => new Animated.Value(cancelButtonAlwaysVisible ? cancelButtonWidth : 0));
  useImperativeHandle(ref, () => ({ focusInput: () => input.current?.focus() }));

  const turn = (isOn: boolean) => {
    setFocused(isOn);
    (isOn ? props.onFocus : props.onBlur)?.(input.current, container.current);
    if (cancelButtonAlwaysVisible) return;
    if (isOn) setCancelShown(true);
    Animated.timing(cancelWidth, {
      toValue: isOn ? cancelButtonWidth : 0,
      duration: 200,
      useNativeDriver: false,
    }).start(({ finished }) => finished && setCancelShown(isOn));
  };
  const submit = () => {
    onSubmit?.(value);
    input.current?.blur();
    if (shouldClearOnSubmit) setValue('');
  };
  const leave = () => {
    setValue('');
    input.current?.blur();
  };

  const cancelButton = () =>
    props.renderCancelButton ? (
      props.renderCancelButton()
    ) : (
      <Animated.View style={[styles.cancelArea, { width: cancelWidth }, props.cancelContainerStyle]}>
        {(cancelButtonAlwaysVisible || isCancelShown) && (
          <CancelButton
            {...props}
            onPress={() => {
              leave();
              props.onCancel?.();
            }}
          />
        )}
      </Animated.View>
    );
  const isClearable = device.os !== 'ios' && clearButtonMode !== 'never' && value !== '';
  const rightIcon = props.showRightBtnIcon && props.rightBtnIcon && (
    <Image source={props.rightBtnIcon} resizeMode="contain" style={props.rightBtnIconStyle} />
  );

  return (
    <View ref={container} style={props.style}>
      <View style={styles.row}>
        {showCancel === 'left' && cancelButton()}
        {props.showLocator && <LocateButton {...props} />}
        <View style={[styles.box, isFocused && styles.focused, props.containerStyle]}>
          {props.showSearchIcon && props.searchIcon && (
            <Image
              source={props.searchIcon}
              resizeMode="contain"
              style={[styles.searchIcon, { opacity: isFocused ? 1 : 0.2 }, props.searchIconStyle]}
            />
          )}
          <View style={styles.field}>
            <TextInput
              ref={input}
              value={value}
              accessibilityLabel={props.accessibilityLabel ?? 'search bar'}
              placeholder={props.placeholder}
              placeholderTextColor={grays.six}
              clearButtonMode={clearButtonMode}
              returnKeyType="search"
              underlineColorAndroid="transparent"
              onChangeText={(text) => {
                setValue(text);
                onChange?.(text);
              }}
              onSubmitEditing={submit}
              onFocus={() => turn(true)}
              onBlur={() => turn(false)}
              style={[styles.input, isClearable && styles.roomToClear, props.inputTextStyle]}
              {...props.inputProps}
            />
            {isClearable && (
              <TouchableOpacity
                accessibilityLabel={tr.string(clear.actionBtn)}
                accessibilityRole="button"
                onPress={() => {
                  leave();
                  onChange?.('');
                }}
                style={[styles.clear, props.clearIconWrapper]}
              >
                <Image
                  source={props.clearIcon ?? pictures.clear}
                  resizeMode="contain"
                  style={[styles.clearIcon, props.clearIconStyle]}
                />
              </TouchableOpacity>
            )}
          </View>
          {rightIcon && (onRightBtnPress || onSubmit) ? (
            <TouchableOpacity
              accessibilityLabel={props.rightBtnAccessibilityLabel ?? tr.string(search.accessibilityLabel, { value })}
              accessibilityRole="button"
              onPress={onRightBtnPress ?? submit}
              style={props.rightBtnStyle}
            >
              {rightIcon}
            </TouchableOpacity>
          ) : (
            rightIcon
          )}
        </View>
        {(showCancel === true || showCancel === 'right') && cancelButton()}
      </View>
    </View>
  );
}

/**
 * In a browser, pressing the cancel button would take the focus from the input, and the button would disappear before
 * the press ends.
 */
const keepFocusProps = { onMouseDown: (event: Event) => event.preventDefault() };

const CancelButton = ({
  cancelTitle = 'Cancel',
  cancelImage,
  onPress,
  ...looks
}: CancelProps & { onPress: () => void }) => (
  <TouchableOpacity
    {...keepFocusProps}
    accessibilityLabel="Cancel search"
    accessibilityRole="button"
    onPress={onPress}
    style={[styles.cancel, looks.cancelImageBoxStyle]}
  >
    {cancelImage ? (
      <Image source={cancelImage} style={looks.cancelImageStyle} />
    ) : (
      <Text numberOfLines={1} style={looks.cancelTitleStyle}>
        {cancelTitle}
      </Text>
    )}
  </TouchableOpacity>
);

function LocateButton({ locateIcon, locateIconStyle, onLocateButtonPress }: LocatorProps) {
  if (!locateIcon) {
    console.warn('locateIcon is required to show locator');
    return null;
  }
  return (
    <TouchableOpacity
      accessibilityLabel="Locate me"
      accessibilityRole="button"
      hitSlop={10}
      onPress={() => onLocateButtonPress?.()}
    >
      <Image source={locateIcon} resizeMode="contain" style={[styles.locateIcon, locateIconStyle]} />
    </TouchableOpacity>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: { flex: 1, flexDirection: 'row', alignItems: 'center', borderWidth: 1, borderColor: '#333' },
  // The focus ring is drawn around the box, and not around the input inside it.
  focused: { boxShadow: '0 0 0 1px #333' },
  searchIcon: { width: 30, height: 25, marginLeft: 10 },
  field: { flex: 1, minWidth: 0 },
  input: {
    height: 44,
    paddingHorizontal: 10,
    fontSize: 14,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  roomToClear: { paddingRight: 45 },
  clear: { position: 'absolute', right: 0, height: '100%', paddingHorizontal: 10, justifyContent: 'center' },
  clearIcon: { width: 25, height: 16 },
  cancelArea: { overflow: 'hidden' },
  cancel: { padding: 10, alignItems: 'center' },
  locateIcon: { width: 25, height: 25, marginRight: 10 },
});
