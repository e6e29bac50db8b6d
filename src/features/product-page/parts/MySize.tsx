import {
  findRelevantSavedSizeVariant,
  findSavedSizeForThisCategory,
  formatDisplaySizeWithSlash,
  getSizeDescription,
  getWaistAndLength,
} from '@/commerce/sizes';
import { VellDTO } from '@/commerce/vellDto';
import { getShopperMessage } from '@/core/errors';
import { mySizeEnabled, sizeGuideEnabled } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { navPush, rememberScreen } from '@/core/navigation';
import type { MySize as SizeRecord } from '@/data/mySize';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { ToastNotification } from '@/ui/toast';
import { trackProductPageEvent, trackSizeGuidePressed } from '../analytics';
import { getSizes, hasOneSize, isUnavailable } from '../model/product';
import type { SectionProps } from './section';

const testIds = automation.id.ProductDisplay;
const texts = trKeys.MySize;

/** The member's saved size for this kind of product, and a link to the size guide. */
export function MySize({ page, componentId }: SectionProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const hasMySize = useAppSelector(mySizeEnabled);
  const savedSizes = useAppSelector(({ user }) => user.data.savedSizes);
  const customerId = useAppSelector(({ user }) => user.data.customerId);
  const guides = useAppSelector(({ cms }) => cms.data.sizeGuideDetail?.entries);
  const hasGuides = useAppSelector(sizeGuideEnabled);
  const { product, offer } = page;
  const { productType, sizeGuide } = product;
  const saved = findSavedSizeForThisCategory(savedSizes, productType?.code);
  const selectedSize = offer.variant?.displaySizeDescription;
  // Without "My Size", the size guide belongs to the sizes, which unavailable products do not show.
  if (!hasMySize && isUnavailable(product)) return null;

  async function saveSize(size: SizeRecord, isUpdate = false, withToast = true) {
    trackProductPageEvent(isUpdate ? 'MySize Updated' : 'MySize Saved');
    const savedSizes = await chainActionCreators().mySize.saveSize(dispatch, size);
    const savedSize = findSavedSizeForThisCategory(savedSizes, productType?.code);
    if (savedSize && withToast)
      ToastNotification(tr.string(texts.SIZE_SAVED, { size: getSizeDescription(savedSize, '/') }));
    return { savedSize, savedSizes };
  }

  /**
   * Saves a size and selects it on the page. Called by the size guide and the screen for "My Size", which open above
   * the page.
   */
  async function saveAndChoose(...values: Parameters<typeof saveSize>) {
    const isWaiting = rememberScreen();
    const { savedSize, savedSizes } = await saveSize(...values);
    const size = findRelevantSavedSizeVariant(savedSizes, productType?.code, getSizes(product));
    // The member may have returned to the page before the size was saved, and selected another size.
    if (size && isWaiting()) page.choose(size);
    return savedSize;
  }

  const open = (name: string, passProps: object) =>
    navPush(componentId, {
      name,
      passProps: { saveSize: saveAndChoose, product, customerId, ...passProps },
    }).catch(ignore);

  const save = () => {
    const code = productType?.code ?? '';
    const isSingle = productType?.productSizeType === VellDTO.ProductSizeType.ONE_DIMENSIONAL;
    const size = isSingle ? { size: selectedSize } : getWaistAndLength(selectedSize ?? '');
    saveSize({ code, ...size }).catch((error) => ToastNotification(getShopperMessage(error), 'negative'));
  };

  const hasGuide = (hasMySize || hasGuides) && guides?.some(({ size_guide_id }) => size_guide_id === sizeGuide);
  const guide = hasGuide && (
    <Touchable
      role="link"
      hitSlop={10}
      testID={testIds.SizeGuideButton}
      style={styles.guide}
      onPress={() => {
        trackSizeGuidePressed();
        open('ProductSizeGuideScreen', { productComponentId: componentId });
      }}
    >
      <SvgRes.SizeGuideIcon aria-hidden width={20} height={20} />
      <Text style={styles.link}>{tr.string(trKeys.SizeGuide.TITLE)}</Text>
    </Touchable>
  );
  if (!hasMySize || !productType?.code || !(saved || selectedSize) || hasOneSize(product)) return guide || null;

  const size = saved ? getSizeDescription(saved, '/') : '';
  return (
    <View>
      <View style={styles.mine}>
        <Text style={styles.size}>
          {saved
            ? tr.string(texts.MY_SIZE_WITH_VALUE, { size })
            : formatDisplaySizeWithSlash(selectedSize ?? '', productType.productSizeType)}
        </Text>
        <Touchable
          role="button"
          hitSlop={12}
          testID={testIds.SaveOrEditMySize}
          style={styles.change}
          onPress={() => (saved ? open('EditMySizeScreen', { productType, sizeGuideId: sizeGuide }) : save())}
        >
          <Text style={styles.link}>{tr.string(saved ? texts.EDIT_MY_SIZE_CTA : texts.SAVE_MY_SIZE_CTA)}</Text>
        </Touchable>
      </View>
      {guide}
    </View>
  );
}

const styles = StyleSheet.create({
  guide: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 8, marginTop: 20 },
  link: { ...typography.meta, textDecorationLine: 'underline' },
  mine: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 16,
    marginTop: 20,
    padding: 20,
    backgroundColor: '#F1F8FF',
  },
  size: { ...typography.meta, color: palette.denim },
  change: { maxWidth: '100%' },
});
