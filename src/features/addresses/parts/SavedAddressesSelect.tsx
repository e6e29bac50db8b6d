import { isValidAddress } from '@/commerce/addressRules';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { PixelRatio, StyleSheet, Text, View } from '@/platform/ui';
import type { Address } from '@/records/address';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { ErrorLabel, Loadable, type ShownError, Touchable } from '@/ui/controls';
import { AddressLines } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import { addressEdition } from '../editions';
import { isBagChanging } from '../model/isBagChanging';
import type { useSavedAddresses } from '../useSavedAddresses';
import { AddressChoice } from './AddressChoice';

const { Common, Error: errors, Form, ShippingInformation: texts } = trKeys;
const testIds = automation.id.ShippingAddressScreen;

type Choice = {
  chosenId?: string;
  /** Missing on account screens, where addresses can be edited but not selected. */
  onChoose?: (address: Address) => void;
  /** Missing for an address that cannot be edited, such as a pickup point. */
  onEdit?: (address: Address) => void;
};

type Props = Choice & { book: ReturnType<typeof useSavedAddresses> };

export function SavedAddressesSelectContainer({ book: { saved, listed, request, load }, ...choice }: Props) {
  const tr = useTr();
  const groups: [TextKey, string, Address[]][] = [
    [texts.DEFAULT_ADDRESS, testIds.DefaultAddress, listed.filter(({ defaultAddress }) => defaultAddress)],
    [texts.OTHER_ADDRESSES, testIds.OtherAddress, listed.filter(({ defaultAddress }) => !defaultAddress)],
  ];
  return (
    <Loadable request={request} hasContent={saved !== undefined} onRetry={load}>
      <ErrorLabel error={request?.error as ShownError | undefined} />
      {groups
        .filter(([_title, _id, addresses]) => addresses.length > 0)
        .map(([title, id, addresses]) => (
          <View key={title} role={choice.onChoose && 'radiogroup'} aria-label={tr.string(title)} style={styles.group}>
            <Text role="heading" testID={id} style={CheckoutStyles.textPrimary}>
              {tr.string(title)}
            </Text>
            {addresses.map((address) => (
              <AddressRow key={address.id} address={address} {...choice} />
            ))}
          </View>
        ))}
    </Loadable>
  );
}

export function AddressRow({ address, chosenId, onChoose, onEdit }: Choice & { address: Address }) {
  const tr = useTr();
  const { id, addressName, phone, firstName, line1 } = address;
  const isChosen = id === chosenId;
  // Prevents a second correction while the first one is still running, because the server might receive the older one
  // last.
  const isChanging = useAppSelector(isBagChanging);
  const edit = tr.string(Common.EDIT);
  const title = Boolean(addressName) && <Text style={CheckoutStyles.textPrimary}>{addressName}</Text>;
  const prefix = tr.string(Form.PHONE_NUMBER_PREFIX);
  const more = (
    <>
      {addressEdition().showsPhone && Boolean(phone) && (
        <Text style={CheckoutStyles.textSecondary}>{prefix ? `(${prefix}) ${phone}` : phone}</Text>
      )}
      {!isValidAddress(address) && <Text style={CheckoutStyles.error}>{tr.string(errors.INVALID_ADDRESS)}</Text>}
    </>
  );
  return (
    <View style={styles.row}>
      <View style={styles.address}>
        {onChoose ? (
          <AddressChoice
            address={address}
            isChosen={isChosen}
            onChoose={() => onChoose(address)}
            title={title}
            automationId={format(isChosen ? testIds.AddressSelected : testIds.AddressNotSelected, { index: id })}
          >
            {more}
          </AddressChoice>
        ) : (
          <View style={styles.plain}>
            {title}
            <AddressLines address={address} />
            {more}
          </View>
        )}
      </View>
      {onEdit && (
        <Touchable
          role="button"
          aria-label={`${edit} ${[addressName || firstName, line1].join(', ')}`}
          testID={testIds.EditButton}
          disabled={isChanging}
          style={styles.edit}
          onPress={() => onEdit(address)}
        >
          <Text style={styles.editText}>{edit}</Text>
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { paddingTop: 16 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', justifyContent: 'flex-end', columnGap: 8 },
  /** With large text, the link "Edit" moves below the address. */
  address: { flexGrow: 1, flexShrink: 1, flexBasis: 150 * PixelRatio.getFontScale() },
  plain: { paddingVertical: 13 },
  edit: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 8, marginRight: -8 },
  editText: { ...CheckoutStyles.textSecondary, textDecorationLine: 'underline' },
});
