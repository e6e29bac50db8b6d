import { useEffect } from 'react';
import { useTr } from '@/i18n';
import { chainActionCreators, getState, useAppDispatch } from '@/store';

/** The language of the loaded size guides. */
let loadedLocale: string | undefined;

/** Loads the size guides, and reloads them after a change of language. */
export function useSizeGuide(isEnabled: boolean) {
  const dispatch = useAppDispatch();
  const locale = useTr().currentLocale();
  useEffect(() => {
    if (!isEnabled || (loadedLocale === locale && getState().cms.data.sizeGuideDetail)) return;
    chainActionCreators()
      .cms.fetchSizeGuide(dispatch)
      .then(
        () => {
          loadedLocale = locale;
        },
        () => {},
      );
  }, [isEnabled, locale, dispatch]);
}
