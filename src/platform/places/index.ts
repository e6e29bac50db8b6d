import { position } from '@/platform/geofencing';
import { stage } from '@/platform/stage';
import { countries } from '@/platform/text';
import { sortByDistance, type Town, towns } from './towns';

export type Prediction = { placeID: string; primaryText: string; secondaryText: string };
export type AddressComponent = { types: string[]; name: string; shortName: string };
export type Place = {
  placeID: string;
  location: { latitude: number; longitude: number };
  address: string;
  addressComponents: AddressComponent[];
};
export type PredictionOptions = { type: 'regions'; country: string };

/** Empty without the stage, because there is no real places service. */
const getKnownTowns = () => (stage.isOn ? towns : []);
const idOf = ({ country, postalCode }: Town) => `${country}-${postalCode.replace(' ', '')}`;
const getCountryName = ({ country }: Town) => countries.name(country) ?? country;

function predictionOf(town: Town, byCode: boolean): Prediction {
  const region = `${town.region}, ${getCountryName(town)}`;
  return {
    placeID: idOf(town),
    primaryText: byCode ? town.postalCode : town.town,
    secondaryText: byCode ? `${town.town}, ${region}` : region,
  };
}

function placeOf(town: Town): Place {
  const { latitude, longitude, region, postalCode, country } = town;
  return {
    placeID: idOf(town),
    location: { latitude, longitude },
    address: `${town.town}, ${region} ${postalCode}, ${getCountryName(town)}`,
    addressComponents: [
      { types: ['locality', 'political'], name: town.town, shortName: town.town },
      { types: ['administrative_area_level_1', 'political'], name: region, shortName: region },
      { types: ['postal_code'], name: postalCode, shortName: postalCode },
      { types: ['country', 'political'], name: getCountryName(town), shortName: country },
    ],
  };
}

function findPredictions(text: string, country: string): Prediction[] {
  const start = text.trim().toLowerCase();
  if (!start) return [];
  const localTowns = getKnownTowns().filter((town) => town.country === country);
  const byCode = localTowns.filter(({ postalCode }) => postalCode.toLowerCase().startsWith(start));
  const byName = localTowns.filter(
    (each, at) =>
      `${each.town}, ${each.region}`.toLowerCase().startsWith(start) &&
      localTowns.findIndex(({ town }) => town === each.town) === at,
  );
  return [...byName.map((town) => predictionOf(town, false)), ...byCode.map((town) => predictionOf(town, true))];
}

/** Simulates a service that finds towns and postal codes. */
export const places = {
  getAutocompletePredictions: (text: string, options: PredictionOptions): Promise<Prediction[]> =>
    stage.answer('places', 'getAutocompletePredictions', [text, options], findPredictions(text, options.country)),

  lookUpPlaceByID(id: string): Promise<Place> {
    const town = getKnownTowns().find((each) => idOf(each) === id);
    const place = town ? placeOf(town) : new Error(`There is no place ${id}`);
    return stage.answer('places', 'lookUpPlaceByID', [id], place);
  },

  /** Resolves to the places nearby, most likely one first. */
  async getCurrentPlace(): Promise<{ placeID: string }[]> {
    const { coords } = await position.get();
    const near = sortByDistance(getKnownTowns(), coords).slice(0, 3);
    return stage.answer(
      'places',
      'getCurrentPlace',
      [],
      near.map((town) => ({ placeID: idOf(town) })),
    );
  },
};

stage.addButton('places', 'The next look-up fails', () =>
  stage.scriptNextAnswer('places', 'lookUpPlaceByID', new Error('The places service cannot be reached.')),
);
