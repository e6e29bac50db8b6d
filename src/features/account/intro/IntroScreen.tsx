import { useEffect, useState } from 'react';
import { VellsClient } from '@/core/client';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop, navPush } from '@/core/navigation';
import { palette, typography } from '@/design/theme';
import { isMerak } from '@/env';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { StyleSheet, Text, useSafeAreaInsets, View } from '@/platform/ui';
import { actionCreators, useAppDispatch } from '@/store';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { goToLink } from '@/ui/links';
import { ScreenWrapper, withScreenStyle } from '@/ui/screen';
import { trackSeeTheLatestClick, trackSignInImpression, trackSignInInteraction } from '../analytics';
import { IntroCarousel, maxTextScale } from './IntroCarousel';
import { getIntro } from './pages';

const { Intro, PreLogin } = trKeys;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  /** Called after a login or a registration. */
  onLoggedIn?: () => void;
};

function openWebShop() {
  trackSeeTheLatestClick();
  goToLink('SEE_THE_LATEST')();
}

const hasLinkBelowButtons = () =>
  device.os === 'ios' && ['BE', 'GB'].includes(VellsClient.getInstance().getAppCountry());

function Introduction({ componentId, navTransitionType, onLoggedIn }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { bottom } = useSafeAreaInsets();
  const hasGlobalProgramme = isGoldLoopGlobal();
  const [{ pages, showLinkOnContent }] = useState(() => getIntro(hasGlobalProgramme));
  const [covered, setCovered] = useState<number>(buttonPanelHeight);

  useEffect(() => {
    trackSignInImpression();
    // Marks the app as not ready, so that deep links wait and no request opens a login screen above the intro.
    actionCreators.appGlobal.markAppAsReady(dispatch, false);
  }, [dispatch]);

  function onAccountCreated() {
    actionCreators.appGlobal.firstTimeUser(dispatch, true);
    // In India on Android, the country screen may be below the intro, and closing the intro would show it again. So the
    // intro stays open until `onLoggedIn` replaces both screens.
    const isEndedBelow = isMerak && device.os === 'android' && onLoggedIn;
    if (!isEndedBelow) navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
    onLoggedIn?.();
  }

  const open = (name: string, passProps: object, interaction: string) => () =>
    navPush(componentId, { name, passProps: { ...passProps, shouldNotPop: true } }).then(
      () => trackSignInInteraction(interaction),
      ignore,
    );
  const join = open('CreateAccountScreen', { onAccountCreated }, 'Join Now');
  const logIn = open('LoginScreen', { onLoggedIn }, 'Login');

  const [joinNow, logInTitle] = [tr.string(PreLogin.JOIN_NOW), tr.string(PreLogin.LOG_IN)];
  return (
    <ScreenWrapper>
      <IntroCarousel
        pages={pages}
        hasGlobalProgramme={hasGlobalProgramme}
        coveredHeight={covered}
        onLinkPress={showLinkOnContent ? openWebShop : undefined}
      />
      <View
        style={[styles.actions, { paddingBottom: Math.max(32, 12 + bottom) }]}
        onLayout={({ nativeEvent }) => setCovered(nativeEvent.layout.height)}
      >
        <View style={styles.buttons}>
          <CTAButton preset={CTAButtonPreset.secondary} title={joinNow} style={styles.button} onDebouncedPress={join} />
          <CTAButton
            preset={CTAButtonPreset.outlineDark}
            title={logInTitle}
            style={[styles.button, styles.outlined]}
            onDebouncedPress={logIn}
          />
        </View>
        <Text maxFontSizeMultiplier={maxTextScale} style={styles.instructions}>
          {tr.string(PreLogin.INTRO_INSTRUCTIONS_LOGIN_PREFIX)}
          <Text style={styles.strong}>{tr.string(PreLogin.INTRO_INSTRUCTIONS_LOGIN)}</Text>
          {tr.string(
            hasGlobalProgramme
              ? PreLogin.INTRO_INSTRUCTIONS_LOGIN_SUFIX_GOLDLOOP
              : PreLogin.INTRO_INSTRUCTIONS_LOGIN_SUFIX,
          )}
          {tr.string(PreLogin.INTRO_INSTRUCTIONS_JOIN_PREFIX)}
          <Text style={styles.strong}>{tr.string(PreLogin.INTRO_INSTRUCTIONS_JOIN)}</Text>
          {tr.string(PreLogin.INTRO_INSTRUCTIONS_JOIN_SUFIX)}
        </Text>
        {hasLinkBelowButtons() && (
          <Text role="link" style={styles.link} onPress={openWebShop}>
            {tr.string(Intro.SEE_THE_LATEST)}
          </Text>
        )}
      </View>
    </ScreenWrapper>
  );
}

/** The first screen for guests in countries where only members can use the app. */
export const IntroScreen = withScreenStyle(Introduction, {
  isFullScreen: true,
  headerHideDismissOrPop: true,
  accessibilityHeaderTitle: trKeys.Screens.IntroRegionScreen,
});

const buttonPanelHeight = 216;

const text = { ...typography.meta, color: palette.white, textAlign: 'center' } as const;

const styles = StyleSheet.create({
  actions: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    maxWidth: 400,
    minHeight: buttonPanelHeight,
    alignSelf: 'center',
    gap: 16,
    paddingHorizontal: 20,
  },
  // The buttons have different widths, because the longer title needs more room.
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  button: { flexGrow: 1 },
  outlined: { borderWidth: 2 },
  instructions: text,
  strong: { ...typography.metaBold, color: palette.white },
  link: { ...text, textDecorationLine: 'underline' },
});
