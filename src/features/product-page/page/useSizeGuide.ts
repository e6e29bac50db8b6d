import { useEffect } from 'react';
import { useTr } from '@/i18n';
import { chainActionCreators, getState, useAppDispatch } from '@/store';

/** The language that the guides in the store were asked for in. */
let known: string | undefined;

/** Has the size guides loaded, and loaded anew in another language. */
export function useSizeGuide() {
  const dispatch = useAppDispatch();
  const locale = useTr().currentLocale();
  useEffect(() => {
    if (known === locale && getState().cms.data.sizeGuideDetail) return;
    chainActionCreators()
      .cms.fetchSizeGuide(dispatch)
      .then(
        () => {
          known = locale;
        },
        () => {},
      );
  }, [locale, dispatch]);
}
