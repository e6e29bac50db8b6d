import { useState } from 'react';
import { formatOpHoursLabel, formatStoreHours } from '@/commerce/stores/hours';
import { distanceValues, formattedAddress } from '@/commerce/stores/labels';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { isVka, isVke } from '@/env';
import { StoreChoice, StoreMap } from '@/features/stores';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PickupLocation } from '@/records/store';
import { EmptyNotice, FailureNotice, Icon, Ruler, Spinner, Touchable } from '@/ui/controls';
import { ItemPicker, TextInputWithLabel, textContentPresets } from '@/ui/forms';
import { CheckoutStyles } from '@/ui/styles';
import type { usePickupPoints } from '../usePickupPoints';

const { Checkout, FindMyStore, ImageAltText, LocationDetails, SelectStoreList, SelectYourStore } = trKeys;

type Search = ReturnType<typeof usePickupPoints>;
type Choice = { selectedPoint?: PickupLocation; onChoose: (storeId: string) => void };

/** Finds pickup points near a place or near the phone, and shows them in a list or on a map. */
export function PickupPoints({ search, ...choice }: Choice & { search: Search }) {
  const tr = useTr();
  const { points, error, isPending, isAroundPhone, distance, isLost } = search;
  const [isMap, setIsMap] = useState(false);
  return (
    <View style={styles.page}>
      <Text role="heading" style={CheckoutStyles.textPrimary}>
        {tr.string(Checkout.FIND_A_PICKUP_LOCATION)}
      </Text>
      <SearchRow search={search} />
      {isLost && (
        <Text role="alert" aria-live="polite" style={CheckoutStyles.error}>
          {tr.string(SelectYourStore.CHECK_PERMISSION)}
        </Text>
      )}
      <View style={styles.bar}>
        <Text aria-live="polite" style={CheckoutStyles.textPrimary}>
          {tr.string(Checkout.LOCATION, { count: points.length })}
        </Text>
        <Touchable role="button" hitSlop={12} onPress={() => setIsMap(!isMap)}>
          <Text style={styles.link}>{tr.string(isMap ? Checkout.SEE_LIST_VIEW : Checkout.SEE_MAP_VIEW)}</Text>
        </Touchable>
      </View>
      {error && <FailureNotice error={error} onRetry={search.search} />}
      {isPending && points.length === 0 && <Spinner />}
      {!isPending && !error && isAroundPhone && points.length === 0 && (
        <EmptyNotice text={tr.string(FindMyStore.NO_NEARBY, { distance })} />
      )}
      {isMap ? <PickupPointMap points={points} {...choice} /> : <PickupPointList points={points} {...choice} />}
    </View>
  );
}

function SearchRow({ search }: { search: Search }) {
  const tr = useTr();
  const { isAroundPhone, text, distance, byPostalCode } = search;
  // In the Americas on Android, `ItemPicker` is a drop-down list with its own arrow.
  const hasOwnArrow = isVka && device.os === 'android';
  const pin = (
    <Touchable
      role="button"
      aria-label={tr.string(ImageAltText.LOCATION_PIN)}
      style={styles.pin}
      onPress={search.locate}
    >
      <SvgRes.LocationPinGray aria-hidden />
    </Touchable>
  );
  if (isAroundPhone)
    return (
      <View style={styles.search}>
        {pin}
        <Touchable role="button" style={styles.place} onPress={search.showAll}>
          <Text style={styles.link}>{text}</Text>
        </Touchable>
        <View style={styles.distance}>
          <ItemPicker
            items={distanceValues}
            selectedItem={distance}
            keyExtractor={String}
            valueExtractor={(kilometres) => kilometres}
            labelExtractor={(kilometres) => `${kilometres}${tr.string(LocationDetails.KM)}`}
            label={tr.string(FindMyStore.DISTANCE)}
            displayLabel={false}
            showPickerAsKeyboard
            withOptions
            optionTitle={tr.string(FindMyStore.DISTANCE)}
            onItemChange={(kilometres) => kilometres && search.changeDistance(kilometres)}
          />
          {!hasOwnArrow && (
            <View aria-hidden style={styles.arrow}>
              <SvgRes.BottomArrow />
            </View>
          )}
        </View>
      </View>
    );
  return (
    <View style={styles.search}>
      {pin}
      <View style={styles.input}>
        <TextInputWithLabel
          {...textContentPresets.zip}
          label={tr.string(byPostalCode ? Checkout.POSTCODE : Checkout.TOWN_OR_ADDRRESS)}
          value={text}
          returnKeyType="search"
          onChangeText={search.setText}
          onSubmitEditing={search.search}
        />
      </View>
      <Icon
        SvgIcon={SvgRes.Arrow}
        accessibilityLabel={tr.string(ImageAltText.SEARCH_BUTTON)}
        onDebouncedPress={search.search}
      />
    </View>
  );
}

type Points = Choice & { points: PickupLocation[] };

function PickupPointList({ points, selectedPoint, onChoose }: Points) {
  const tr = useTr();
  return (
    <View role="radiogroup" aria-label={tr.string(Checkout.FIND_A_PICKUP_LOCATION)}>
      {points.map((point) => (
        <View key={point.storeId}>
          <Point
            point={point}
            isChosen={point.storeId === selectedPoint?.storeId}
            onChoose={() => onChoose(point.storeId)}
          />
          <Ruler />
        </View>
      ))}
    </View>
  );
}

function Point({ point, ...choice }: { point: PickupLocation; isChosen?: boolean; onChoose?: () => void }) {
  const tr = useTr();
  const distance = tr.number(point.distance, { maximumFractionDigits: 2 });
  const unit = isVke
    ? `${distance}${tr.string(LocationDetails.KM)}`
    : tr.string(SelectStoreList.STORE_MILES, { distance });
  return (
    <StoreChoice name={point.storeName} address={formattedAddress(point)} distance={unit} {...choice}>
      {point.hrsOfOperation?.map(({ daysShort, hours }) => (
        <Text key={daysShort} style={typography.meta}>
          <Text style={typography.metaBold}>{`${formatOpHoursLabel(tr, daysShort)} `}</Text>
          {formatStoreHours(tr, hours ?? '')}
        </Text>
      ))}
    </StoreChoice>
  );
}

const toCoordinates = ({ latitude, longitude }: PickupLocation) => ({
  latitude: Number(latitude),
  longitude: Number(longitude),
});

/**
 * Shows the pickup points on a map. `PickupPointList` shows the same pickup points for shoppers who cannot use a map.
 */
function PickupPointMap({ points, selectedPoint, onChoose }: Points) {
  const markedPoint = points.find(({ storeId }) => storeId === selectedPoint?.storeId);
  const centre = markedPoint ?? points[0];
  return (
    <View>
      <StoreMap
        region={centre && { ...toCoordinates(centre), latitudeDelta: 0.0922, longitudeDelta: 0.0421 }}
        places={points.map((point) => ({
          point,
          name: point.storeName,
          isMarked: point === markedPoint,
          ...toCoordinates(point),
        }))}
        onPress={({ point }) => onChoose(point.storeId)}
        style={styles.map}
      />
      {markedPoint && <Point point={markedPoint} />}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 8, paddingVertical: 16 },
  search: { flexDirection: 'row', alignItems: 'center' },
  pin: { width: 44, minHeight: 44, alignItems: 'flex-start', justifyContent: 'center' },
  input: { flex: 1 },
  place: { flex: 1, minHeight: 44, justifyContent: 'center' },
  link: { ...typography.meta, textDecorationLine: 'underline' },
  distance: { width: 90 },
  arrow: { position: 'absolute', right: -15, bottom: -1, pointerEvents: 'none' },
  bar: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', minHeight: 44 },
  map: { height: 240 },
});
