import { stage } from '@/platform/stage';

type Parameters = Record<string, unknown>;
type Callback = (error: Error | null, text: string) => void;
type OfferRequest = { location: string; parameters: Parameters; defaultText: string; callback: Callback };
type PrefetchRequest = { location: string; parameters: Parameters };

/** The personalisation service, which chooses an offer for each named place in the app. */
export const target = {
  params: (record: Parameters): Parameters => record,
  request: (location: string, parameters: Parameters, defaultText: string, callback: Callback): OfferRequest => ({
    location,
    parameters,
    defaultText,
    callback,
  }),
  /** Calls back exactly once for each request, with the offer or with the request's default text. */
  retrieve(requests: OfferRequest[], parameters: Parameters): void {
    for (const { location, defaultText, callback } of requests) {
      stage.answer<string | undefined>('target', 'retrieve', [location, parameters], undefined).then(
        (offer) => callback(null, offer ?? defaultText),
        (error) => callback(error, defaultText),
      );
    }
  },
  prefetchRequest: (location: string, parameters: Parameters): PrefetchRequest => ({ location, parameters }),
  /** Resolves to true if the offers are loaded. */
  prefetch: (requests: PrefetchRequest[], _parameters: Parameters): Promise<boolean> =>
    stage.answer('target', 'prefetch', [requests], stage.isOn),
};

const sampleOffer = {
  metadata: {
    success: true,
    experienceName: 'Staged experience',
    experienceId: '1',
    activityName: 'Staged activity',
    activityId: '1',
    optionId: '1',
    optionName: 'Staged offer',
  },
  data: {
    entries: [{ feedItemType: 'card', uid: 'staged-offer', eyebrowText: 'For you', headlineText: 'Chosen for you' }],
  },
};
stage.addButton('target', 'The Discover feed gets an offer', () =>
  stage.scriptAnswer('target', 'retrieve', (location: string) =>
    location === 'VMADiscoverScreen' ? JSON.stringify(sampleOffer) : undefined,
  ),
);
stage.addButton('target', 'There are no offers', () => stage.scriptAnswer('target', 'retrieve', undefined));
stage.addButton('target', 'The service fails', () =>
  stage.scriptAnswer('target', 'retrieve', new Error('The personalisation service cannot be reached.')),
);
