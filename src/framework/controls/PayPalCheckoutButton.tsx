import { translationKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from '@/platform/ui';
import { Button, type ButtonProps } from '../Button';
import { pictures } from '../pictures';

const darkTextAndLogo = { color: '#111111', logo: pictures.payPal };
const whiteTextAndLogo = { color: 'white', logo: pictures.payPalWhite };
const themes = {
  gold: { ground: '#ffc439', pressed: '#f2bb43', ...darkTextAndLogo },
  blue: { ground: '#009cde', pressed: '#37afe3', ...whiteTextAndLogo },
  silver: { ground: '#eeeeee', pressed: '#e2e2e2', ...darkTextAndLogo },
  black: { ground: '#2C2E2F', pressed: '#565859', ...whiteTextAndLogo },
};

type Props = ButtonProps & {
  theme?: keyof typeof themes;
  /** "rect" gives slightly rounded corners; any other value gives round ends. */
  shape?: string;
  tagLine?: string;
  tagLineStyle?: StyleProp<TextStyle>;
};

export function PayPalCheckoutButton({ theme = 'gold', shape = 'rect', tagLine, tagLineStyle, ...button }: Props) {
  const tr = useTr();
  const { defaultTitle, defaultTagLine } = translationKeys.keel.payPalButton;
  const { ground, pressed, color, logo } = themes[theme] ?? themes.gold;
  const line = tagLine ?? tr.string(defaultTagLine);
  return (
    <View style={styles.box}>
      <Button
        icon={logo}
        iconStyle={styles.logo}
        underlayColor={pressed}
        {...button}
        title={button.title ?? tr.string(defaultTitle)}
        style={[{ backgroundColor: ground, borderRadius: shape === 'rect' ? 3 : 23 }, button.style]}
        titleStyle={[styles.title, { color }, button.titleStyle]}
      />
      {line !== '' && <Text style={[styles.tagLine, tagLineStyle]}>{line}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { paddingVertical: 10 },
  logo: { width: 99, height: 24, resizeMode: 'contain' },
  title: { fontWeight: 'bold', lineHeight: 24 },
  tagLine: { textAlign: 'center' },
});
