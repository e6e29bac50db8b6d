import { formattedAddress } from '@/commerce/stores/labels';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { automation, format } from '@/ui/automation';
import { Icon } from '@/ui/controls';
import { getPickupService, getStockLevel, getStockQuantity, type StockLevel } from '../model/stock';
import { StoreChoice } from '../parts/StoreChoice';
import { StoreStatusLabel } from '../parts/StoreStatusLabel';

const { ImageAltText, SelectStoreList } = trKeys;
const { SelectStore: ids, SelectYourStore: listIds } = automation.id;

type Props = {
  item: FoundStore;
  index: number;
  isChosen: boolean;
  radioPress: () => void;
  arrowPress: () => void;
  showQuantity: boolean;
  findAStore?: boolean;
};

const stockTexts: Partial<Record<StockLevel, TextKey>> = {
  none: SelectStoreList.OUT_OF_STOCK,
  few: SelectStoreList.FEWER_FIVE,
};

export function SelectStoreItem({ item, index, isChosen, radioPress, arrowPress, showQuantity, findAStore }: Props) {
  const tr = useTr();
  const service = findAStore ? undefined : getPickupService(item);
  const ServiceIcon = service?.isAtCar ? SvgRes.CurbSide : SvgRes.StoreIcon;
  const level = showQuantity ? (getStockLevel(getStockQuantity(item)) ?? 'none') : undefined;
  const stockText = level && stockTexts[level];
  const id = (template: string) => format(template, { index });
  return (
    <View style={styles.row} testID={id(ids.SelectYourStore)}>
      <StoreChoice
        name={item.storeName}
        address={formattedAddress(item)}
        distance={
          item.distance === undefined
            ? undefined
            : tr.string(SelectStoreList.STORE_MILES, {
                distance: tr.number(item.distance, { maximumFractionDigits: 2 }),
              })
        }
        isChosen={isChosen}
        onChoose={item.isBopis && !findAStore ? radioPress : undefined}
        onOpen={arrowPress}
        ids={{
          choice: id(isChosen ? ids.SelectStoreRadioButton_Selected : ids.SelectStoreRadioButton),
          distance: id(ids.Distance),
          name: id(ids.StoreName),
          address: id(ids.StoreAddress),
        }}
      >
        <StoreStatusLabel
          store={item}
          withHours
          ids={{
            open: id(listIds.StoreOpen),
            hours: id(listIds.StoreHours),
            closed: id(listIds.StoreClosed),
            opensAt: id(listIds.StoreOpensAt),
          }}
        />
        {(service || stockText) && (
          <View style={styles.services} testID={listIds.StoreInstructions}>
            {service && (
              <>
                <ServiceIcon aria-hidden width={16} height={16} />
                <Text style={styles.service}>{tr.string(service.label)}</Text>
              </>
            )}
            {stockText && (
              <Text style={[typography.metaBold, level === 'none' ? styles.none : styles.few]} testID={ids.Quantity}>
                {tr.string(stockText)}
              </Text>
            )}
          </View>
        )}
      </StoreChoice>
      <Icon
        SvgIcon={SvgRes.Arrow}
        accessibilityLabel={`${tr.string(ImageAltText.SELECT_STORE)} ${item.storeName}`}
        automationId={listIds.IconRight}
        onDebouncedPress={arrowPress}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 12,
    paddingHorizontal: 8,
    backgroundColor: palette.white,
  },
  services: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  service: { ...typography.meta, flex: 1 },
  none: { color: palette.red, marginLeft: 'auto' },
  few: { color: palette.denim, marginLeft: 'auto' },
});
