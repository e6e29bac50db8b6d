import { useState } from 'react';
import { cncPostalCodeOnly } from '@/commerce/addressRules';
import { getPickUpLocationByProximity } from '@/commerce/stores/nearby';
import { getPlaceSearchText } from '@/commerce/stores/places';
import { requestLocationPermission, showLocationOffAlert } from '@/core/permissions';
import { places } from '@/platform/places';
import type { PickupLocation } from '@/records/store';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { useStillHere } from '@/ui/screen';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { useCountry } from './useCountry';

async function getTextForCurrentPlace(byPostalCode: boolean) {
  const [likeliest] = await places.getCurrentPlace();
  return likeliest && getPlaceSearchText(await places.lookUpPlaceByID(likeliest.placeID), byPostalCode);
}

const filterByDistance = async (points: PickupLocation[], kilometres: number) =>
  (await getPickUpLocationByProximity(points, kilometres)) ?? [];

/**
 * Searches for pickup points by town, address or postal code, or near the phone. At first, it returns the results of
 * the last search.
 */
export function usePickupPoints() {
  const dispatch = useAppDispatch();
  const isStillHere = useStillHere();
  const { pickUpLocations: last = [], searchString = '' } = useAppSelector(({ cnc }) => cnc?.data) ?? {};
  const { isocode } = useCountry();
  const byPostalCode = cncPostalCodeOnly.includes(isocode);
  const [text, setText] = useState(searchString);
  const [distance, setDistance] = useState(5);
  const [isAroundPhone, setIsAroundPhone] = useState(false);
  const [isLocating, setIsLocating] = useState(false);
  const [isLost, setIsLost] = useState(false);
  const { answer: points = [], error, isPending, ask } = useLatestAnswer(last);

  const find = (searchCriteria: string) => chainActionCreators().cnc.fetchPickUpLocation(dispatch, { searchCriteria });

  async function locate() {
    setIsLost(false);
    if (!(await requestLocationPermission())) return void showLocationOffAlert().catch(() => {});
    setIsLocating(true);
    const placeText = await getTextForCurrentPlace(byPostalCode).catch(() => undefined);
    setIsLocating(false);
    if (!isStillHere()) return;
    if (!placeText) return setIsLost(true);
    setText(placeText);
    setIsAroundPhone(true);
    void ask(find(placeText).then((all) => filterByDistance(all, distance)));
  }

  return {
    byPostalCode,
    text,
    setText,
    search: () => void ask(find(text).then((all) => (isAroundPhone ? filterByDistance(all, distance) : all))),
    locate,
    isLost,
    /** True if only points within `distance` kilometres of the phone are shown. */
    isAroundPhone,
    showAll() {
      setIsAroundPhone(false);
      void ask(Promise.resolve(last));
    },
    distance,
    changeDistance(kilometres: number) {
      setDistance(kilometres);
      void ask(filterByDistance(last, kilometres));
    },
    points,
    error,
    isPending: isPending || isLocating,
  };
}
