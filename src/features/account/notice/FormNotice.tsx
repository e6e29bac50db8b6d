import { goldLoopEnabled } from '@/core/featureFlags';
import { navShowModal } from '@/core/navigation';
import { typography } from '@/design/theme';
import { getRegionSpecificData } from '@/env';
import { type TextKey, tr, trKeys, useTr } from '@/i18n';
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable, useIsScreenReaderOn } from '@/ui/controls';
import { goToLink, type SiteLink, trackAccountSettingsNavigation } from '@/ui/links';
import { LoginScreenStyles } from '@/ui/styles';

const { Common, PreLogin, Settings, TermsOfUse } = trKeys;

type Props = {
  fromLogIn?: boolean;
  /** Adds the terms of purchase to the notice for new members in Europe. */
  commerceEnabled?: boolean;
};

type NoticePart = {
  text: TextKey;
  onPress?: () => void;
  /** Text around a link. Screen readers read it together with the link. */
  before?: TextKey;
  after?: TextKey;
  /** True for parts that screen readers skip, such as the full stop at the end. */
  isSilent?: boolean;
  automationId?: string;
};

const createPageOpener = (link: SiteLink, title: TextKey) => () => {
  trackAccountSettingsNavigation('', tr.string(title));
  goToLink(link, undefined, true)();
};
const showPrivacyPolicy = createPageOpener('PRIVACY', Settings.PRIVACY_POLICY);
const showTermsOfUse = createPageOpener('TERMS_OF_USE', TermsOfUse.TITLE);
const showTermsOfPurchase = goToLink('TERMS_AND_CONDITIONS', undefined, true);

function showMemberTerms() {
  const passProps = {
    url: tr.string(PreLogin.CREATE_ACCOUNT_MEMBER_URL),
    headerTitle: tr.string(PreLogin.GOLD_LOOP_TERMS),
  };
  navShowModal({ name: 'WebViewScreen', passProps }).catch(() => {});
}

const privacyAndTerms: NoticePart[] = [
  { text: PreLogin.LOG_IN_ACCOUNT_PRIVACY_TEXT },
  { text: PreLogin.PRIVACY_TEXT_PRIVACY, onPress: showPrivacyPolicy },
  { text: PreLogin.PRIVACY_TEXT_AND },
];
const termsOfUse: NoticePart = { text: PreLogin.PRIVACY_TEXT_TERMS, onPress: showTermsOfUse };
const fullStop: NoticePart = { text: Common.PERIOD, isSilent: true };

const memberTerms: NoticePart = {
  before: PreLogin.CREATE_ACCOUNT_ENROLL_TEXT,
  text: PreLogin.CREATE_ACCOUNT_MEMBER_LINK,
  onPress: showMemberTerms,
};

const consentParts: NoticePart[] = [
  { text: PreLogin.CREATE_ACCOUNT_CONFIRM_TEXT },
  { text: PreLogin.CREATE_ACCOUNT_PRIVACY_LINK, onPress: showPrivacyPolicy },
];

const getAmericanNotice = ({ fromLogIn }: Props, hasProgramme: boolean): NoticePart[] =>
  fromLogIn
    ? [...privacyAndTerms, termsOfUse, fullStop]
    : [
        ...(hasProgramme ? [memberTerms] : []),
        ...consentParts,
        { text: PreLogin.PRIVACY_TEXT_AND },
        termsOfUse,
        fullStop,
      ];

const { PrivacyPolicyLink, TermsOfUseLink } = automation.id.LoginScreen;

const getEuropeanNotice = ({ fromLogIn, commerceEnabled }: Props): NoticePart[] =>
  fromLogIn
    ? [
        { text: PreLogin.LOGIN_PREFIX },
        { text: PreLogin.LOGIN_PRIVACY, onPress: showPrivacyPolicy, automationId: PrivacyPolicyLink },
        { text: PreLogin.LOGIN_AND },
        {
          text: PreLogin.LOGIN_TERMS,
          after: PreLogin.LOGIN_SUFFIX,
          onPress: showTermsOfUse,
          automationId: TermsOfUseLink,
        },
      ]
    : [
        { text: PreLogin.CREATE_ACCOUNT_PREFIX },
        { text: PreLogin.CREATE_ACCOUNT_PRIVACY, onPress: showPrivacyPolicy },
        ...(commerceEnabled
          ? [{ text: PreLogin.AMPERSAND }, { text: PreLogin.TERMS_OF_PURCHASE, onPress: showTermsOfPurchase }]
          : []),
        { text: PreLogin.LOGIN_AND },
        { text: PreLogin.CREATE_ACCOUNT_TERMS, after: PreLogin.LOGIN_SUFFIX, onPress: showTermsOfUse },
      ];

const getIndianNotice = ({ fromLogIn }: Props): NoticePart[] =>
  fromLogIn ? [...privacyAndTerms, { ...termsOfUse, after: Common.PERIOD }] : [...consentParts, fullStop];

/** The terms that a shopper accepts with a login or a registration, with links to the documents. */
export function FormNotice(props: Props) {
  const texts = useTr();
  const hasProgramme = useAppSelector(goldLoopEnabled);
  const isHeard = useIsScreenReaderOn();

  const write = (key?: TextKey) => (key ? texts.string(key) : '');
  const getNotice = getRegionSpecificData(getAmericanNotice, getEuropeanNotice, getIndianNotice);
  // A language can leave out a part with an empty text, as French does with the terms of purchase. Screen readers would
  // otherwise stop at a link without a name.
  const pieces = getNotice(props, hasProgramme).filter(({ text }) => write(text));
  const style = props.fromLogIn ? LoginScreenStyles.formNotice : LoginScreenStyles.privacyText;
  const linkStyle = props.fromLogIn ? styles.link : LoginScreenStyles.privacyLink;

  if (!isHeard)
    return (
      <Text style={style}>
        {pieces.map(({ text, before, after, onPress }) => (
          <Text key={text}>
            {write(before)}
            {onPress ? <Link text={write(text)} style={linkStyle} onPress={onPress} /> : write(text)}
            {write(after)}
          </Text>
        ))}
      </Text>
    );
  return (
    <View style={styles.pieces}>
      {pieces
        .filter(({ isSilent }) => !isSilent)
        .map(({ text, before, after, onPress, automationId }) => {
          const whole = (write(before) + write(text) + write(after)).trim();
          return onPress ? (
            <Touchable key={text} role="link" aria-label={whole} hitSlop={5} testID={automationId} onPress={onPress}>
              <Text style={[style, linkStyle]}>{whole}</Text>
            </Touchable>
          ) : (
            <Text key={text} style={style}>
              {whole}
            </Text>
          );
        })}
    </View>
  );
}

type LinkProps = { text: string; style: StyleProp<TextStyle>; onPress: () => void };

/** A link within a text. Spaces before and after the text are not part of the link. */
function Link({ text, style, onPress }: LinkProps) {
  const name = text.trim();
  const [before, after] = text.split(name);
  return (
    <>
      {before}
      <Text role="link" style={style} onPress={onPress}>
        {name}
      </Text>
      {after}
    </>
  );
}

const styles = StyleSheet.create({
  pieces: { alignItems: 'center', gap: 10 },
  link: { ...typography.formNotice, textDecorationLine: 'underline' },
});
