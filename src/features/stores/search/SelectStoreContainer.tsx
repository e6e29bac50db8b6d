import { useEffect, useRef, useState } from 'react';
import { distanceValues } from '@/commerce/stores/labels';
import { sendEvent as track } from '@/core/analytics/send';
import type { VellsException } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop, navShowModal, rememberScreen } from '@/core/navigation';
import { getRequiredPermission } from '@/core/permissions';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { type Texts, trKeys, useTr } from '@/i18n';
import { keyboard, StyleSheet, Text, View } from '@/platform/ui';
import type { FoundStore } from '@/records/store';
import { useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { defineSchema, FormWrapper, PickerField, regexSchemaPresets, textContentPresets, useForm } from '@/ui/forms';
import { findStores, isStockSearch, type StoreSearch } from './findStores';
import { GooglePlacesSuggestionField, type SearchType } from './GooglePlacesSuggestionField';

const testIds = automation.id.SelectYourStore;
const { ExchangeReturns, FindMyStore, LocationDetails, SelectStore, SelectYourStore } = trKeys;

export type SelectStoreProps = Pick<StoreSearch, 'variantOption'> & {
  componentId: string;
  navTransitionType?: NavTransitionType;
  onSelectStore?: (store: FoundStore) => unknown;
  /**
   * True if this screen was opened above a modal that must stay open. This screen then closes before the list of stores
   * opens, and after the selection only the list closes.
   */
  dismissModal?: boolean;
  /** True if the shopper only wants to find a store, for example to return something, and cannot select it. */
  isExchangeReturns?: boolean;
  /** `address`, `latitude`, `longitude` and `radius` are the initial values of the form. */
  address?: string;
  latitude?: string;
  longitude?: string;
  radius?: number;
};

const generateFormSchema = (tr: Texts) =>
  defineSchema({
    line1: regexSchemaPresets(tr).validCityAddress.required(tr.string(SelectYourStore.ADDRESS_CITY_ZIP_VALIDATION)),
  });

/** Asks where to look for stores. The list opens only if the search succeeds. */
export function SelectStoreContainer({ componentId, navTransitionType, ...props }: SelectStoreProps) {
  const { variantOption, onSelectStore, dismissModal, isExchangeReturns } = props;
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [notice, setNotice] = useState<string>();
  const searchedType = useRef<SearchType>('use address');
  useEffect(() => {
    track('BOPIS Search Load');
    return () => track('Search Store Interaction', { action: 'collapsed' });
  }, []);

  const formik = useForm({
    validateOnMount: true,
    initialValues: {
      line1: props.address ?? '',
      distance: props.radius ?? 25,
      placeID: '',
      latitude: props.latitude ?? '',
      longitude: props.longitude ?? '',
    },
    validationSchema: () => generateFormSchema(tr),
    async onSubmit({ line1: address, distance: radius, ...place }) {
      const [latitude, longitude] = [Number(place.latitude), Number(place.longitude)];
      const search = { variantOption, address, latitude, longitude, radius };
      const isWaiting = rememberScreen();
      setNotice(undefined);
      let stores: FoundStore[];
      try {
        stores = await findStores(dispatch, { variantOption, address, radius });
      } catch (error) {
        track('BOPIS Service Down');
        setNotice((error as VellsException).uiMessage || tr.string(trKeys.Error.UNEXPECTED));
        return;
      }
      // If the shopper has closed this screen or opened another one above it, the list must not open any more.
      if (!isWaiting()) return;
      if (isStockSearch(search) && stores.length === 0) {
        setNotice(tr.string(SelectYourStore.NO_STORE_FOUND, { radius }));
        return;
      }
      const headerTitle = tr.string(
        isExchangeReturns ? ExchangeReturns.FIND_A_STORE_HEADER : SelectStore.SELECT_YOUR_STORE,
      );
      const passProps = { ...search, found: stores, onSelectStore, dismissModal, isExchangeReturns, headerTitle };
      if (dismissModal) await navDismissOrPop({ componentId, navTransitionType }).catch(ignore);
      navShowModal({ name: 'SelectStoreListScreen', passProps }).catch(ignore);
      track('BOPIS Search Submit', { search_type: searchedType.current, distance: radius });
    },
  });

  const trackLocationPress = () =>
    void getRequiredPermission({ checkType: 'location' }).then((isGranted) =>
      track('BOPIS Use Current Location', { action_detail: isGranted ? 'fill' : 'prompt' }),
    );

  const distance = tr.string(FindMyStore.DISTANCE);
  const search = tr.string(SelectYourStore.SEARCH);
  return (
    <FormWrapper formik={formik} inputAccessoryViewID="SelectStore" contentContainerStyle={styles.form}>
      <Text style={typography.header5} testID={testIds.SelectYoutStoreHeading}>
        {tr.string(SelectYourStore.SELECT_STORE_HEADING)}
      </Text>
      {notice !== undefined && (
        <Text role="alert" aria-live="polite" style={styles.notice}>
          {notice}
        </Text>
      )}
      <GooglePlacesSuggestionField
        formik={formik}
        fieldName="line1"
        {...textContentPresets.address}
        label={tr.string(SelectYourStore.ADDRESS_CITY_ZIP)}
        maxSuggestions={4}
        automationId={testIds.SearchYourStore}
        onAutocomplete={() => setNotice(undefined)}
        searchType={(type) => {
          searchedType.current = type;
        }}
        currentLocationClicked={trackLocationPress}
        locationAllowed={(location_permission) => track('BOPIS Location Prompt', { location_permission })}
        renderCurrentLocationView={() => (
          <Text style={typography.meta}>
            {`${tr.string(SelectYourStore.OR)} `}
            <Text style={styles.link}>{tr.string(SelectYourStore.CURRENT_LOCATION)}</Text>
          </Text>
        )}
      />
      <View>
        <PickerField
          formik={formik}
          fieldName="distance"
          label={distance}
          fieldTitle={distance}
          items={distanceValues}
          keyExtractor={String}
          valueExtractor={(miles) => miles}
          labelExtractor={(miles) => `${miles} ${tr.string(LocationDetails.MILES)}`}
          showPickerAsKeyboard
          withKeyboardOptions
          mode="dialog"
          simpleDropDownDirection="TOP"
          onChangePicker={keyboard.dismiss}
          automationId={testIds.DistancePicker}
        />
        {!isVka && (
          <View aria-hidden style={styles.arrow}>
            <SvgRes.BottomArrow />
          </View>
        )}
      </View>
      <CTAButton
        preset={CTAButtonPreset.primary}
        title={search}
        accessibilityHint={search}
        automationId={testIds.SearchButton}
        loading={formik.isSubmitting}
        disabled={!formik.isValid}
        style={styles.button}
        onDebouncedPress={formik.submitForm}
        onDebouncedPressWhenDisabled={formik.submitForm}
      />
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  form: { gap: 16, paddingTop: 24 },
  notice: { ...typography.meta, color: palette.red },
  link: { textDecorationLine: 'underline' },
  arrow: { position: 'absolute', right: 0, top: 16, pointerEvents: 'none' },
  button: { marginTop: 16 },
});
