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
import { useIsShort } from '@/ui/controls';
import { LoginScreenStyles } from '@/ui/styles';
import { createFields, FormNavContext, type FormNavigation, noFields } from './navigation';
import type { FormHandle } from './types';

type Props = {
  ref?: Ref<Pick<FormNavigation, 'first' | 'next'>>;
  formik: FormHandle;
  children: ReactNode;
  /** Names the bar on the keyboard. */
  inputAccessoryViewID?: string;
  /** A scroll view around the form, which then has none of its own. */
  parentRef?: RefObject<ScrollViewInstance | null>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  showsVerticalScrollIndicator?: boolean;
  showsHorizontalScrollIndicator?: boolean;
  /** Asks for the top, where the form's own error stands. */
  isShouldToScrollUp?: boolean;
  resetIsShouldToScrollUp?: () => void;
};

/** What stands below them has to be seen while they are filled: rules, suggestions, the count of letters. */
const fieldsAtTop = ['newPassword', 'line1', 'cancelMessage'];

/** Lays a form out, leads from field to field and keeps the focused one in view. Submitting is the form's own affair. */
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
  const [{ names, focused }, setOrder] = useState(noFields);
  const [fields] = useState(() => createFields(setOrder));
  const [round, fieldsChanged] = useReducer((count: number) => count + 1, 0);
  const keyboardHeight = useKeyboardHeight();
  const isShort = useIsShort();

  // The fields lie below, so all of them have registered by now.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each round is a new registration
  useLayoutEffect(() => fields.settle(), [fields, round]);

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
    // Boxes and pickers need no room for a keyboard, and a page that moves under a tap is a nuisance.
    if (focused !== null && fields.get(focused)?.isFocused?.()) scrollTo(focused);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both say that the place may be hidden now
  useEffect(() => followFocus(), [focused, keyboardShown]);

  const { submitCount, isSubmitting, errors } = formik;
  const showRefused = () => {
    const name = fields.firstOf(errors);
    if (name === undefined) return;
    scrollTo(name);
    // Focusing a picker would open it, and choose something nobody has asked for.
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
          // The kit's own mode also takes the focus from an input when the page merely scrolls to it.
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
