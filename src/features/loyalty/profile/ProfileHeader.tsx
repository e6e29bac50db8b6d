import { isLoyaltyEnabled } from '@/core/appType';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import type { NavTransitionType } from '@/core/navigation';
import { imgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Ruler, RulerPreset } from '@/ui/controls';
import { Header, headerHeight, ScreenTheme } from '@/ui/screen';
import { ProfileTabContainer } from '../card/ProfileTab';
import { HeaderButtons, MemberIDButton } from './HeaderButtons';

const testIds = automation.id.ProfileScreen;

type ProfileHeaderProps = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  firstName?: string;
  lastName?: string;
  /** Shown if the name is unknown. */
  email?: string;
  loyaltyID?: string;
};

/** The header of a member's profile. In the global loyalty programme, it contains the member card. */
export const ProfileHeader = (props: ProfileHeaderProps) => {
  const isGlobal = useAppSelector(isGoldLoopGlobal);
  return isGlobal ? <GoldLoopHeader {...props} /> : <PlainHeader {...props} />;
};

const HeaderBar = ({ componentId, navTransitionType, fullScreen }: ProfileHeaderProps & { fullScreen?: boolean }) => (
  <Header
    fullScreen={fullScreen}
    theme={ScreenTheme.dark}
    titleScreen={trKeys.Profile.PROFILE}
    componentId={componentId}
    navTransitionType={navTransitionType}
    headerStyle={styles.title}
  />
);

const MemberName = ({ firstName, lastName = '', email }: ProfileHeaderProps) =>
  firstName ? (
    <Text numberOfLines={2} style={styles.name} testID={testIds.FirstName}>
      {`${firstName} ${lastName}`.trim()}
    </Text>
  ) : (
    <Text numberOfLines={1} style={styles.name} testID={testIds.Email}>
      {email}
    </Text>
  );

const PlainHeader = (props: ProfileHeaderProps) => (
  <View style={styles.plain} testID={testIds.BackgroundImage}>
    <HeaderBar {...props} fullScreen />
    <View style={styles.names} testID={testIds.WithoutGoldloopHeaderContent}>
      <MemberName {...props} />
      <Ruler preset={RulerPreset.horizontalMarginTop24} />
    </View>
    <HeaderButtons componentId={props.componentId} />
  </View>
);

const NameLine = ({ text, testID }: { text?: string; testID: string }) => (
  <Text numberOfLines={1} style={styles.smallName} testID={testID}>
    {text}
  </Text>
);

function GoldLoopHeader(props: ProfileHeaderProps) {
  const { componentId, firstName, lastName, loyaltyID } = props;
  const hasProgramme = useAppSelector(isLoyaltyEnabled);
  return (
    <View style={styles.global} testID={testIds.BackgroundImage}>
      <Image source={imgRes.greyBackground} resizeMode="cover" accessible={false} style={styles.picture} />
      <HeaderBar {...props} />
      {hasProgramme && <ProfileTabContainer vellsId={loyaltyID} firstName={firstName} lastName={lastName} hideWallet />}
      <View style={styles.shade}>
        <View style={styles.nameRow}>
          <View style={styles.nameRoom}>
            {firstName ? (
              <>
                <NameLine text={firstName} testID={testIds.FirstName} />
                <NameLine text={lastName} testID={testIds.LastName} />
              </>
            ) : (
              <NameLine text={props.email} testID={testIds.Email} />
            )}
          </View>
          <View style={styles.memberID}>
            <MemberIDButton componentId={componentId} />
          </View>
        </View>
        <Ruler />
        <HeaderButtons componentId={componentId} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  plain: {
    width: '100%',
    minHeight: 300,
    paddingTop: headerHeight(),
    paddingBottom: 20,
    backgroundColor: palette.blue,
  },
  global: { width: '100%', backgroundColor: palette.blue },
  picture: { position: 'absolute', width: '100%', height: '100%', opacity: 0.15 },
  /** This header has no button, so the title gets the height that a button would have. */
  title: { lineHeight: 44 },
  names: { marginTop: 'auto', paddingHorizontal: 24 },
  /** The padding keeps the dots of an Ü visible, which would be cut off above the text box. */
  name: { ...typography.header1, color: palette.white, paddingTop: 4, marginTop: -4 },
  /** Smaller, because there is a button beside the name. */
  smallName: {
    ...typography.header2,
    letterSpacing: 1,
    color: palette.white,
    textTransform: 'uppercase',
    paddingTop: 4,
    marginTop: -4,
  },
  shade: { marginTop: 16, backgroundColor: palette.transparentgray },
  nameRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', paddingHorizontal: 24, paddingVertical: 12 },
  /** If the button has a line of its own, this aligns its icon with those of the buttons below. */
  memberID: { marginLeft: -14 },
  /** If there is less room for the name than `flexBasis`, the button moves below it. */
  nameRoom: { flexGrow: 1, flexShrink: 1, flexBasis: 110 },
});
