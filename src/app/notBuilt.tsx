import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { typography } from '@/design/theme';
import { Pressable, StyleSheet, Text, View } from '@/platform/ui';
import { NotBuilt } from '@/ui/NotBuilt';
import type { Screens } from './frame/types';

/** Every screen that the app will have. This file goes when the last of them is there. */
const names = `
  AccountManagementScreen AppTrackingTransparencyScreen AddEditShippingAddressScreen AddEditShippingAddressScreenVKE
  BenefitsDetailsScreen CartScreen CategoryScreen ChangePasswordScreen CommunicationPreferencesScreen CreateAccountScreen
  DiscoverScreen LandingPageScreen FavoritesScreen WelcomeOnboardingScreen HomeScreen ImagePopUpScreen InboxItemScreen
  InboxScreen IntroScreen LoginScreen ForgotPWEmailScreen ForgotPWChangePasswordScreen HybrisResetScreen ImageZoomScreen
  ProductReviewsScreen ProductReviewsFilterScreen LocationOnboardingScreen NotificationOnboardingScreen
  OptionalRegistrationScreenVKE OrderConfirmationDetailsScreen OrderHistoryScreen OrderHistoryOnlineDetailsScreen
  OrderHistoryOnlineDetailsMERAKScreen OrderHistoryDetailsInStoreScreen OrderHistoryRetailDetailsScreen
  PersonalInfoScreen ProductDisplayScreen ProductListScreen ProductMoreDetailsScreen ProfileScreen ReturnsExchangeScreen
  SettingsScreen ShippingDetailsScreen SortFilterModalScreen WebViewScreen PageEditorialScreen ScrollingEditorialScreen
  PaymentMethodsScreen EmailSettingsScreen UpgradeScreen VerifyShippingAddressScreen VerifyShippingAddressScreenVKE
  FullCoinHistoryScreen DeliveryMoreInfoScreen FindMyStoreScreen LanguageSelectionScreen LocationDetailsScreen
  SelectStoreScreen SelectStoreListScreen StoreDetailsScreen ChangeStoreInfoScreen NoSavedStoreScreen
  OrderHistoryBarcodeScreen WriteReviewScreen DiscoverLoadingViewScreen ExchangeReturnsScreen PromoDetailsScreen
  RemoveSavedStoreScreen ProductReviewImageScreen ContactUsScreen ProductSizeGuideScreen
  LaunchOnboardingQuizScreen OnboardingQuizScreen LoginCountryLanguageScreen GiftCardsScreen ZoomableReviewImageScreen
  EditMySizeScreen MySizeSettingsScreen ContestRuleScreen GoldLoopBenefitsScreen GoldLoopCoinHistoryScreen
  ScanToLearnScreen PhysicalGiftCardsScreen EGiftCardScreen UpcomingDropsScreen CategoryDetailsScreen AccountDeleteScreen
  VellsDevMenuScreen FeatureFlagOverridesScreen DebuggingHelpersScreen StateStoreScreen ReduxStoreScreen
  SimulateLocationScreen EnvNotReadyScreen PopupScreen PostLaunchSplashScreen MemberIDScreen RedeemVoucherScreen
  FullScreenVideoPlayerScreen
`;

type Props = { name: string; componentId: string; navTransitionType?: NavTransitionType };

const NotBuiltScreen = ({ name, ...screen }: Props) => (
  <View style={styles.page}>
    {screen.navTransitionType && (
      <Pressable role="button" style={styles.back} onPress={() => void navDismissOrPop(screen)}>
        <Text style={typography.metaBold}>Back</Text>
      </Pressable>
    )}
    <NotBuilt name={name} />
  </View>
);

/** A plain screen in place of each that is missing. */
export const placeholdersFor = (built: Screens): Screens =>
  Object.fromEntries(
    (names.match(/\w+/g) ?? [])
      .filter((name) => !Object.hasOwn(built, name))
      .map((name) => {
        const screen = (props: Omit<Props, 'name'>) => <NotBuiltScreen {...props} name={name} />;
        return [name, () => Object.assign(screen, { options: { topBar: { visible: false, title: { text: name } } } })];
      }),
  );

const styles = StyleSheet.create({
  page: { flex: 1 },
  back: { minHeight: 44, padding: 16, alignSelf: 'flex-start' },
});
