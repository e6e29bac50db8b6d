import { useState } from 'react';
import { cncPostalCodeOnly } from '@/commerce/addressRules';
import { placeSearchText } from '@/commerce/stores/places';
import { calculateDistance, getCurrentLocation } from '@/core/location';
import { locationOffAlert, requestLocationPermission } from '@/core/permissions';
import { useNewest } from '@/features/stores';
import type { Coordinate } from '@/platform/map';
import { places } from '@/platform/places';
import type { PickupLocation } from '@/records/store';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { useCountry } from './useCountry';
import { useStillHere } from './useStillHere';

async function findHere(byPostalCode: boolean) {
  const position = await getCurrentLocation({ maximumAge: 0 });
  const [likeliest] = await places.getCurrentPlace();
  if (!position || !likeliest) return undefined;
  const place = await places.lookUpPlaceByID(likeliest.placeID);
  const { latitude, longitude } = position.coords;
  return { text: placeSearchText(place, byPostalCode), here: { latitude, longitude } };
}

/** Searches by town, address or postal code, or around the phone. It begins with what was found last. */
export function usePickupPoints() {
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const last = useAppSelector(({ cnc }) => cnc?.data);
  const { isocode } = useCountry();
  const byPostalCode = cncPostalCodeOnly.includes(isocode);
  const [text, setText] = useState(last?.searchString ?? '');
  const [distance, setDistance] = useState(5);
  const [here, setHere] = useState<Coordinate>();
  const [isLocating, setIsLocating] = useState(false);
  const [isLost, setIsLost] = useState(false);
  const { answer, error, isPending, ask } = useNewest<PickupLocation[]>(last?.pickUpLocations);
  const found = answer ?? [];

  const search = (searchCriteria = text) =>
    void ask(chainActionCreators().cnc.fetchPickUpLocation(dispatch, { searchCriteria }));

  async function locate() {
    setIsLost(false);
    if (!(await requestLocationPermission())) return void locationOffAlert().catch(() => {});
    setIsLocating(true);
    const place = await findHere(byPostalCode).catch(() => undefined);
    setIsLocating(false);
    if (!isStillHere()) return;
    if (!place) return setIsLost(true);
    setText(place.text);
    setHere(place.here);
    search(place.text);
  }

  const isNear = ({ latitude, longitude }: PickupLocation) =>
    here !== undefined &&
    calculateDistance(here.latitude, here.longitude, Number(latitude), Number(longitude)) <= distance;
  return {
    byPostalCode,
    text,
    setText,
    search,
    locate,
    isLost,
    /** Where the phone is, as long as the points around it are shown. */
    here,
    leaveHere: () => setHere(undefined),
    distance,
    setDistance,
    points: here ? found.filter(isNear) : found,
    error,
    isPending: isPending || isLocating,
  };
}
