import { useState } from 'react';
import { translationKeys, useTr } from '@/i18n';
import {
  Image,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button, type ButtonProps } from '../Button';
import { pictures } from '../pictures';
import { ModalHalfScreen, type ModalHalfScreenProps } from './ModalHalfScreen';

type Props = {
  buttonsProps: ButtonProps[];
  /** If there are more buttons than this, a single button opens a sheet with all of them. */
  maxCount?: number;
  showMoreTitle?: string;
  showMoreButtonProps?: ButtonProps;
  modalProps?: ModalHalfScreenProps;
  modalTitle?: string;
  modalTitleStyle?: StyleProp<TextStyle>;
  modalContainerStyle?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
};

export function NestingButtons({ buttonsProps, maxCount = 3, ...props }: Props) {
  const tr = useTr();
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const buttons = buttonsProps.map((button, at) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: two buttons may have the same title
    <Button key={at} {...button} style={[styles.button, button.style]} />
  ));
  if (buttons.length <= maxCount) return <View style={props.containerStyle}>{buttons}</View>;
  return (
    <View style={props.containerStyle}>
      <Button
        {...props.showMoreButtonProps}
        title={props.showMoreTitle}
        style={[styles.button, props.showMoreButtonProps?.style]}
        onPress={() => setOpen(true)}
      />
      <ModalHalfScreen
        accessibilityLabel={props.modalTitle}
        {...props.modalProps}
        visible={isOpen}
        onRequestClose={close}
      >
        <ScrollView style={props.modalContainerStyle}>
          <View style={styles.header}>
            <Text role="heading" style={[styles.title, props.modalTitleStyle]}>
              {props.modalTitle}
            </Text>
            <TouchableOpacity
              accessibilityLabel={tr.string(translationKeys.keel.selector.close)}
              accessibilityRole="button"
              hitSlop={10}
              onPress={close}
              style={styles.close}
            >
              <Image source={pictures.clear} style={styles.closeIcon} />
            </TouchableOpacity>
          </View>
          {buttons}
        </ScrollView>
      </ModalHalfScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  button: { margin: 5 },
  header: { flexDirection: 'row', alignItems: 'center' },
  title: { flexGrow: 1, fontSize: 16, textAlign: 'center', paddingVertical: 22 },
  close: { position: 'absolute', right: 5 },
  closeIcon: { width: 12, height: 12, margin: 10 },
});
