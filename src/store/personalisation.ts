import { reportEvent } from '@/core/analytics/replay';
import { sendEvent } from '@/core/analytics/send';
import { VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { env } from '@/env';
import { target } from '@/platform/marketing';

/** Maps each screen to the name of its location for personalised content. */
export const TargetLocation = {
  CartScreen: 'VMACartScreen',
  CategoryScreen: 'VMACategoryScreen',
  CreateAccountScreen: 'VMACreateAccountScreen',
  DiscoverScreen: 'VMADiscoverScreen',
  FavoritesScreen: 'VMAFavoritesScreen',
  HomeScreen: 'VMAHomeScreen',
  IntroScreen: 'VMAIntroScreen',
  LoginScreen: 'VMALoginScreen',
  OrderHistoryScreen: 'VMAOrderHistoryScreen',
  ProductDisplayScreen: 'VMAProductDisplayScreen',
  ProductListScreen: 'VMAProductListScreen',
  ProfileScreen: 'VMAProfileScreen',
  SortFilterModalScreen: 'VMASortFilterModalScreen',
  OrderConfirmationDetailsScreen: 'VMAOrderConfirmationDetailsScreen',
} as const;
type TargetLocation = (typeof TargetLocation)[keyof typeof TargetLocation];

export function getGlobalTargetParams() {
  const { appEnv, regionCode, version } = env.app;
  const client = VellsClient.getInstance();
  return {
    environment: appEnv,
    regionCode,
    appVersion: version,
    country: client.getAppCountry(),
    language: client.getUserLanguage(),
  };
}

/** Personalised content, with the names that the app reports to analytics when it receives the content. */
type Offer<Data> = {
  data: Data;
  metadata: Partial<
    Record<'experienceName' | 'experienceId' | 'activityName' | 'activityId' | 'optionId' | 'optionName', string>
  > & { success: boolean };
};

function reportOffer({ metadata }: Offer<unknown>, location: TargetLocation) {
  const params = {
    RecipeName: metadata.experienceName,
    RecipeId: metadata.experienceId,
    CampaignName: metadata.activityName,
    CampaignId: metadata.activityId,
    OfferId: metadata.optionId,
    OfferName: metadata.optionName,
    MboxName: location,
  };
  const name = 'Adobe Target Location Retrieved';
  reportEvent({ id: name, params });
  sendEvent(name, params);
}

/** Never rejects: without an offer it resolves to `defaultData`. */
export const getTargetLocationContent = <Data extends object>(
  location: TargetLocation,
  defaultData: Data,
  params: object = getGlobalTargetParams(),
) =>
  new Promise<Data>((resolve) => {
    const parameters = target.params({ ...params });
    const defaultText = JSON.stringify({ metadata: { success: false }, data: defaultData });
    const request = target.request(location, parameters, defaultText, (error, text) => {
      try {
        if (error) throw error;
        const offer = JSON.parse(text) as Offer<Data>;
        if (offer.metadata.success === true) reportOffer(offer, location);
        resolve(offer.data);
      } catch (failure) {
        createAndLogVellsError({ devNote: 'Adobe Target Error', error: failure });
        resolve(defaultData);
      }
    });
    target.retrieve([request], parameters);
  });

export async function prefetchTargetContent() {
  const parameters = target.params(getGlobalTargetParams());
  const requests = [TargetLocation.DiscoverScreen].map((location) => target.prefetchRequest(location, parameters));
  try {
    return await target.prefetch(requests, parameters);
  } catch (error) {
    createAndLogVellsError({ devNote: 'Adobe Target Prefetch Error', error });
    return false;
  }
}
