import { useEffect, useEffectEvent, useState } from 'react';
import { filterImages, ImageFormatGroup } from '@/commerce/images';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { getGWPStoredFlag, setGWPStoredFlag, storageKeys } from '@/core/storage';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import type { Cart, CartEntry } from '@/records/cart';
import { useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { Checkbox, CheckboxPreset, CloseButton, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { saveGiftChoice } from '../page/entryChanges';
import { trackGWPClicked, trackGWPViewed } from './analytics';
import { getPromoDetailsHtml, joinPromotionDetails } from './promoPage';
import { offerStyles } from './styles';

type PotentialPromotion = Cart['potentialOrderPromotions'][number];

const testIds = automation.id.Cart;
const texts = trKeys.Bag;

/** Offers that the bag nearly qualifies for, such as a free gift. */
export const GiftWithPurchaseOffer = ({
  potentialOrderPromotions = [],
}: Pick<Partial<Cart>, 'potentialOrderPromotions'>) =>
  potentialOrderPromotions
    .filter(({ promotion }) => promotion)
    .map((offer) => <GiftOffer key={offer.promotion.code} {...offer} />);

function GiftOffer({ description, promotion }: PotentialPromotion) {
  const tr = useTr();
  const { code } = promotion;
  useEffect(() => trackGWPViewed(code || 'no-code'), [code]);
  const showDetails = () => {
    const passProps = { html: getPromoDetailsHtml(joinPromotionDetails([promotion])) };
    return navShowModal({ name: 'PromoDetailsScreen', passProps }).catch(ignore);
  };
  return (
    <View style={[offerStyles.section, styles.row]}>
      {promotion.description?.startsWith('https') && (
        <Image source={{ uri: promotion.description }} accessible={false} style={styles.offerPicture} />
      )}
      {Boolean(description) && (
        <View style={styles.texts}>
          <Text style={typography.meta} testID={testIds.GiftWithPurchaseOfferDesc}>
            {description}
          </Text>
          <Touchable role="link" hitSlop={12} testID={testIds.SeeDetails} onPress={showDetails}>
            <Text style={offerStyles.link}>{tr.string(texts.SEE_DETAILS)}</Text>
          </Touchable>
        </View>
      )}
    </View>
  );
}

const getPictureUrl = ({ product }: CartEntry) =>
  filterImages(product.images, { group: ImageFormatGroup.Cart })[0]?.url;

type StoredFlag = { itemCode?: string; value?: boolean };

/**
 * Reads from the phone's storage whether the shopper has accepted this gift, or has closed the message about it.
 * Resolves to `undefined` if the stored flag belongs to another gift or cannot be read.
 */
async function readFlag(key: Parameters<typeof getGWPStoredFlag>[0], code: string): Promise<boolean | undefined> {
  try {
    const { itemCode, value }: StoredFlag = JSON.parse((await getGWPStoredFlag(key)) ?? '{}');
    return itemCode === code ? value : undefined;
  } catch {
    return undefined;
  }
}

const { Checkbox: choice, Dismissed: dismissal } = storageKeys;

/** A free gift in the bag, which the shopper can decline. */
export function GiftWithPurchaseItem({ entry }: { entry: CartEntry }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [pendingChoice, setPendingChoice] = useState<boolean>();
  const isTaken = pendingChoice ?? entry.fulfilled;
  const { code, name } = entry.product;

  const saveChoice = (optin: boolean) => {
    setPendingChoice(optin);
    return saveGiftChoice(dispatch, entry, optin).finally(() => setPendingChoice(undefined));
  };

  // If the gift leaves the bag and comes back, the shop has forgotten the shopper's choice, so the app sends the stored
  // choice again. If this fails, no error appears, because the shopper has pressed nothing. The checkbox then shows the
  // choice that the shop has.
  const restoreChoice = useEffectEvent(async () => {
    const storedChoice = await readFlag(choice, code);
    if (storedChoice !== undefined && storedChoice !== entry.fulfilled) await saveChoice(storedChoice);
  });
  useEffect(() => {
    restoreChoice().catch(ignore);
    void setGWPStoredFlag(dismissal, code, false);
  }, [code]);

  function toggle() {
    if (pendingChoice !== undefined) return;
    trackGWPClicked(!isTaken);
    void setGWPStoredFlag(choice, code, !isTaken);
    saveChoice(!isTaken).catch(showErrorPopup);
  }

  return (
    <View style={[styles.row, styles.gift]}>
      <Image source={{ uri: getPictureUrl(entry) ?? '' }} accessible={false} style={styles.picture} />
      <View style={styles.texts}>
        <Text style={typography.metaBold}>{tr.string(texts.GIFT_WITH_PURCHASE)}</Text>
        <Text style={typography.header4}>{name}</Text>
        <Text style={typography.meta}>{entry.totalPrice?.formattedValue}</Text>
        <Checkbox
          inline
          preset={CheckboxPreset.square}
          isSelected={isTaken}
          label={tr.string(texts.SEND_FREE_GIFT)}
          onDebouncedSelect={toggle}
        />
        <Text style={styles.note}>{tr.string(texts.GIFT_AVAILABILITY_MESSAGE)}</Text>
      </View>
    </View>
  );
}

/**
 * Declines a free gift that is out of stock, and shows a message until the shopper closes it. Shoppers who had already
 * declined the gift see no message.
 */
export function GiftWithPurchaseOOS({ entry }: { entry: CartEntry }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { code } = entry.product;
  const isTaken = entry.fulfilled;
  const [wasTaken] = useState(isTaken);
  const [isShown, setIsShown] = useState(false);
  const refuse = useEffectEvent(() => saveGiftChoice(dispatch, entry, false));
  useEffect(() => {
    if (isTaken) refuse().catch(ignore);
  }, [isTaken]);
  useEffect(() => {
    readFlag(dismissal, code).then((isClosed) => setIsShown(!isClosed));
  }, [code]);
  if (!isShown || !wasTaken) return null;

  const close = () => {
    setIsShown(false);
    void setGWPStoredFlag(dismissal, code, true);
  };
  return (
    <View style={[styles.row, styles.gift]}>
      <Image
        source={{ uri: getPictureUrl(entry) ?? '' }}
        accessible={false}
        style={[styles.offerPicture, styles.faint]}
      />
      <Text role="alert" style={styles.gone}>
        {tr.string(texts.GIFT_OOS_MESSAGE)}
      </Text>
      <CloseButton inline SvgIcon={SvgRes.CloseSmallDark} onDebouncedPress={close} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  gift: { paddingHorizontal: 16, paddingVertical: 12 },
  texts: { flex: 1, gap: 6 },
  offerPicture: { width: 75, height: 75 },
  picture: { width: 120, height: 120, backgroundColor: palette.lightGrey },
  faint: { opacity: 0.5 },
  note: { ...typography.meta, color: palette.grey },
  gone: { ...typography.meta, color: palette.red, flex: 1 },
});
