import {
  type ReactNode,
  type Ref,
  type RefObject,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
} from 'react';
import {
  keyboard,
  ScrollView,
  type ScrollViewInstance,
  type StyleProp,
  useKeyboardHeight,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { useIsShortScreen } from '@/ui/controls';
import { LoginScreenStyles } from '@/ui/styles';
import { createFieldRegistry, emptyFieldSequence, FormNavContext, type FormNavigation } from './navigation';
import type { FormHandle } from './types';

type Props = {
  ref?: Ref<Pick<FormNavigation, 'first' | 'next'>>;
  formik: FormHandle;
  children: ReactNode;
  /** Id of the toolbar above the keyboard. */
  inputAccessoryViewID?: string;
  /** The scroll view that contains the form. If it is not set, the form has a scroll view of its own. */
  parentRef?: RefObject<ScrollViewInstance | null>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  showsVerticalScrollIndicator?: boolean;
  showsHorizontalScrollIndicator?: boolean;
  /** Scrolls to the top, where the form shows its general error. */
  isShouldToScrollUp?: boolean;
  resetIsShouldToScrollUp?: () => void;
};

/**
 * These fields scroll to the top of the screen, because the texts below them must stay visible: password rules,
 * suggestions, or the number of characters left.
 */
const fieldsAtTop = ['newPassword', 'line1', 'cancelMessage'];

/**
 * Lays out a form, moves the focus from field to field, and keeps the focused field visible. It does not submit the
 * form.
 */
export function FormWrapper({
  ref,
  formik,
  children,
  inputAccessoryViewID = 'form',
  parentRef,
  contentContainerStyle,
  showsVerticalScrollIndicator,
  showsHorizontalScrollIndicator,
  isShouldToScrollUp = false,
  resetIsShouldToScrollUp,
}: Props) {
  const ownScroller = useRef<ScrollViewInstance>(null);
  const [{ names, focused }, setOrder] = useState(emptyFieldSequence);
  const [fields] = useState(() => createFieldRegistry(setOrder));
  const [round, fieldsChanged] = useReducer((count: number) => count + 1, 0);
  const keyboardHeight = useKeyboardHeight();
  const isShort = useIsShortScreen();

  // The layout effects of the fields run before those of the form, so all fields have registered by now.
  // biome-ignore lint/correctness/useExhaustiveDependencies: fields register again whenever `round` changes
  useLayoutEffect(() => fields.applyOrder(), [fields, round]);

  const scrollTo = (name: string) => {
    const scroller = (parentRef ?? ownScroller).current;
    const content = scroller?.getInnerViewRef();
    if (!scroller || !content) return;
    fields.get(name)?.measureLayout?.(
      content as never,
      (_x, y, _width, height) => {
        const above = isShort || fieldsAtTop.includes(name) ? 8 : height;
        scroller.scrollTo({ x: 0, y: y - above, animated: true });
      },
      () => {},
    );
  };
  const keyboardShown = keyboardHeight > 0;
  const followFocus = useEffectEvent(() => {
    // Fields without `isFocused`, such as checkboxes, need no space below them. So the page does not move when they are
    // tapped.
    if (focused !== null && fields.get(focused)?.isFocused?.()) scrollTo(focused);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls after each change of focus or keyboard
  useEffect(() => followFocus(), [focused, keyboardShown]);

  const { submitCount, isSubmitting, errors } = formik;
  const showRefused = () => {
    const name = fields.firstOf(errors);
    if (name === undefined) return;
    scrollTo(name);
    // Most pickers have no `isFocused`. They do not get the focus, because it would open them and select their first
    // item.
    if (fields.get(name)?.isFocused) fields.goto(name);
  };
  useLayoutEffect(() => fields.onFirstError(showRefused));
  useEffect(() => {
    if (submitCount > 0 && !isSubmitting) fields.firstError();
  }, [fields, submitCount, isSubmitting]);

  useEffect(() => {
    if (!isShouldToScrollUp || !resetIsShouldToScrollUp) return;
    ownScroller.current?.scrollTo({ x: 0, y: 0, animated: true });
    resetIsShouldToScrollUp();
  }, [isShouldToScrollUp, resetIsShouldToScrollUp]);

  useImperativeHandle(ref, () => ({ first: fields.first, next: fields.next }), [fields]);

  const navigation: FormNavigation = {
    ...fields,
    keyboardShown,
    keyboardHeight,
    inputAccessoryViewID,
    focusedFieldIndex: focused === null ? -1 : names.indexOf(focused),
    focusedFieldName: focused,
    fieldCount: names.length,
    round,
    fieldsChanged,
    isFirst: (name) => name === names[0],
    isLast: (name) => name === names.at(-1),
  };
  const style = [LoginScreenStyles.form, contentContainerStyle];
  return (
    <FormNavContext value={navigation}>
      {parentRef ? (
        <View style={style}>{children}</View>
      ) : (
        <ScrollView
          ref={ownScroller}
          contentContainerStyle={style}
          keyboardShouldPersistTaps="handled"
          // Closes the keyboard here and not with `keyboardDismissMode`. In browsers, that prop also takes the focus
          // from an input when the app itself scrolls to the input.
          onScrollBeginDrag={() => {
            if (keyboardShown) keyboard.dismiss();
          }}
          showsVerticalScrollIndicator={showsVerticalScrollIndicator}
          showsHorizontalScrollIndicator={showsHorizontalScrollIndicator}
        >
          {children}
        </ScrollView>
      )}
    </FormNavContext>
  );
}
