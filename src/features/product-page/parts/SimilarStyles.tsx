import { useEffect, useEffectEvent, useState } from 'react';
import { oosTestEnabled } from '@/core/featureFlags';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Animated, Easing, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import type { VariantOption } from '@/records/product';
import { getState, useAppSelector } from '@/store';
import { getGlobalTargetParams, getTargetLocationContent, TargetLocation } from '@/store/personalisation';
import { automation } from '@/ui/automation';
import { CloseButton, Touchable } from '@/ui/controls';
import { CarouselComponent } from '@/ui/products';
import { fetchSimilarStylesInSize } from '../page/recommendations';
import { useLoadedValue } from '../page/useLoadedValue';

type Props = {
  componentId: string;
  /** The selected size, if it is out of stock. */
  missing?: VariantOption;
};

/** The offer of similar products disappears after this many milliseconds if the shopper does not open it. */
const offerDuration = 11_400;
const entranceAnimation = { duration: 1400, easing: Easing.bezier(0.7, 0.1, 0.1, 1), useNativeDriver: true };
const texts = trKeys.OosCTA;

/** An outside service decides for each shopper whether to offer similar products. */
const shouldOfferSimilarStyles = async () => {
  const params = { ...getGlobalTargetParams(), email: getState().user.data.uid ?? '' };
  const none = { displayOosSolution: false };
  return (await getTargetLocationContent(TargetLocation.ProductDisplayScreen, none, params)).displayOosSolution;
};

/**
 * Offers similar products that are in stock in the size that is missing. If the shopper has ignored or closed two
 * offers without opening them, no more offers appear on this page.
 */
export function SimilarStyles({ componentId, missing }: Props) {
  const tr = useTr();
  const { fontScale } = useWindowDimensions();
  const isTestOn = useAppSelector(oosTestEnabled);
  const code = isTestOn ? missing?.code : undefined;
  const isOffered = useLoadedValue(code, shouldOfferSimilarStyles);
  const products = useLoadedValue(isOffered ? code : undefined, fetchSimilarStylesInSize);
  const [refusedSizes, setRefusedSizes] = useState<string[]>([]);
  /**
   * The sizes whose similar products the shopper has opened and then closed. Unlike refused offers, these do not stop
   * further offers.
   */
  const [viewedSizes, setViewedSizes] = useState<string[]>([]);
  const [openFor, setOpenFor] = useState<string>();
  const [progress] = useState(() => new Animated.Value(0));

  const isOpen = code !== undefined && openFor === code;
  const isOver = refusedSizes.length > 1 || [...refusedSizes, ...viewedSizes].includes(code ?? '');
  const isShown = Boolean(code && products?.length) && !isOver;
  const close = () => {
    if (code) (isOpen ? setViewedSizes : setRefusedSizes)((current) => [...current, code]);
  };
  const closeIfUnopened = useEffectEvent(() => {
    if (!isOpen) close();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the time starts again for each size
  useEffect(() => {
    if (!isShown) return;
    Animated.timing(progress, { toValue: 1, ...entranceAnimation }).start();
    const timer = setTimeout(() => closeIfUnopened(), offerDuration);
    return () => clearTimeout(timer);
  }, [isShown, code]);
  if (!isShown) return null;

  const size = missing?.displaySizeDescription || tr.string(texts.YOUR_SIZE);
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [150, 0] });
  return (
    <Animated.View style={[styles.panel, { opacity: progress, transform: [{ translateY }] }]}>
      <View style={styles.header}>
        <Text role="heading" style={typography.header4}>
          {tr.string(texts.CANT_WAIT)}
        </Text>
        <CloseButton
          SvgIcon={SvgRes.CloseSmallDark}
          automationId={automation.id.NavigationBar.CloseButton}
          onDebouncedPress={close}
        />
      </View>
      {isOpen ? (
        <>
          <Text style={styles.text}>{tr.string(texts.SIMILAR_STYLES_AVAILABLE_NOW, { size })}</Text>
          <View style={[styles.products, { height: 280 + 80 * fontScale }]}>
            <CarouselComponent
              products={products}
              componentId={componentId}
              maxLength={8}
              bigMargin
              analyticsLocationCall="PDP"
            />
          </View>
        </>
      ) : (
        <>
          <Text style={styles.text}>{tr.string(texts.CHECK_OUT_SIMILAR_STYLES, { size })}</Text>
          <Touchable
            role="button"
            hitSlop={12}
            testID={automation.id.ProductDisplay.ShareLink}
            onPress={() => setOpenFor(code)}
          >
            <Text style={styles.link}>{tr.string(texts.VIEW_SIMILAR_STYLES)}</Text>
          </Touchable>
        </>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  panel: {
    marginHorizontal: 16,
    marginBottom: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: palette.outlinedGrey,
    backgroundColor: palette.white,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.12)',
  },
  products: { marginHorizontal: -16, overflow: 'hidden' },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  text: { ...typography.meta, marginBottom: 12 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
});
