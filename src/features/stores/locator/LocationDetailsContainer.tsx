import { useState } from 'react';
import { chooseMapsMenu, phoneAlert } from '@/commerce/stores/externalApps';
import { extractTodayFromWeekOpeningHours } from '@/commerce/stores/hours';
import { countryZoneToIso } from '@/core/countries';
import { ignore } from '@/core/ignore';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { EuropeanStore } from '@/records/store';
import { useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { CTAButton, CTAButtonPreset, Ruler, Touchable } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { ToastNotification } from '@/ui/toast';
import { getOpeningSchedule, toOptionalText, toWeekOpeningHours } from './europeanHours';

const { FindMyStore, LocationDetails, PersonalInformation } = trKeys;

type Props = { item: EuropeanStore; distance: string };

export function LocationDetailsContainer({ item, distance }: Props) {
  const tr = useTr();
  const lines = [item.AddressLine1, item.AddressLine2, item.AddressLine3, item.AddressLine4].map(toOptionalText);
  const [first, second, third, fourth] = lines;
  const town = [item.City, item.CountryRegion].filter(Boolean).join(', ');
  const phone = toOptionalText(item.StorePhoneNumber1);
  const closing = extractTodayFromWeekOpeningHours(toWeekOpeningHours(item))?.hours.split('-')[1];
  const carried = (item.Carries ?? []).filter(({ Value }) => Value?.toUpperCase() !== 'NO');
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <View>
        <Text style={typography.info}>{distance}</Text>
        <Text role="heading" style={typography.header2}>
          {item.StoreLabel.toUpperCase()}
        </Text>
      </View>
      <Touchable
        role="link"
        onPress={() => chooseMapsMenu(`${lines.find(Boolean) ?? ''} ${town}`, item.BranchName).catch(ignore)}
      >
        {[first, second, [third, item.Zip].filter(Boolean).join(', '), fourth, town].filter(Boolean).map((line) => (
          <Text key={line} style={typography.paragraph}>
            {line}
          </Text>
        ))}
      </Touchable>
      {phone && (
        <Touchable role="button" hitSlop={8} onPress={() => phoneAlert(phone)}>
          <Text style={styles.phone}>{phone}</Text>
        </Touchable>
      )}
      <Ruler />
      <View style={styles.block}>
        {closing && <Text style={styles.open}>{`${tr.string(LocationDetails.OPEN_TODAY)} ${closing}`}</Text>}
        {getOpeningSchedule(item).map(({ label, hours }) => (
          <View key={label} style={styles.day}>
            <Text style={styles.label}>{tr.string(label)}</Text>
            <Text style={typography.meta}>{hours === 'Closed' ? tr.string(FindMyStore.CLOSED) : hours}</Text>
          </View>
        ))}
      </View>
      <Ruler />
      <View style={styles.block}>
        <Text style={typography.metaBold}>{tr.string(LocationDetails.THIS_STORE_CARRIES)}</Text>
        {carried.map(({ StoreInformationTypeCode: code, StoreInformationTypeLabel: label }) => (
          <Text key={code} style={typography.meta}>
            {label}
          </Text>
        ))}
      </View>
      <PreferredStoreButton storeCode={item.StoreCode} />
    </ScrollView>
  );
}

function PreferredStoreButton({ storeCode }: { storeCode: string }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isLoading, setIsLoading] = useState(false);
  const { loyaltyID, loyaltyProfile, userEmailSettingsOptIn } = useAppSelector(({ user }) => user.data);
  const consumerId = useAppSelector(({ memberDetails }) => memberDetails?.data.consumerId);
  const isMine = loyaltyProfile?.PreferredStore === storeCode;

  const isocode = countryZoneToIso(loyaltyProfile?.LoyaltyZoneCode);

  const choose = async () => {
    setIsLoading(true);
    const change = {
      loyaltyID,
      PreferredStore: storeCode,
      consumerId,
      optIn: userEmailSettingsOptIn,
      personalizedOffer: false,
      country: isocode ? { isocode } : undefined,
    };
    await vkeFlows.user
      .saveUser(dispatch, change)
      .then(() => ToastNotification(tr.string(PersonalInformation.CHANGES_SAVED)), showErrorPopup);
    setIsLoading(false);
  };
  return (
    <CTAButton
      preset={isMine ? CTAButtonPreset.inactive : CTAButtonPreset.primary}
      title={tr.string(isMine ? LocationDetails.MY_STORE : LocationDetails.SET_AS_MY_STORE)}
      disabled={isMine}
      loading={isLoading}
      onDebouncedPress={choose}
    />
  );
}

const styles = StyleSheet.create({
  page: { gap: 20, padding: 24 },
  phone: { ...typography.paragraph, textDecorationLine: 'underline' },
  block: { gap: 8 },
  open: { ...typography.metaBold, color: palette.darkGreen },
  day: { flexDirection: 'row' },
  label: { ...typography.metaBold, width: '40%' },
});
