import type { Country, Language } from '@/core/countries';
import { SvgRes } from '@/design/resources';
import { isVka } from '@/env';
import { device } from '@/platform/device';
import { StyleSheet, View } from '@/platform/ui';
import { ItemPicker } from '@/ui/forms';

const getIsoCode = ({ isoCode }: Country | Language) => isoCode;
const getName = ({ name }: Country | Language) => name;

type Props = {
  label: string;
  items: readonly (Country | Language)[];
  selected: string;
  onChange: (isoCode: string) => void;
  localeCode: string;
  automationId: string;
};

/** A picker for countries or languages, with an arrow at its end. */
export function LocalePicker({ label, items, selected, onChange, localeCode, automationId }: Props) {
  // In the Americas on Android, `ItemPicker` is a drop-down list with its own arrow. With a new `key`, React creates
  // the list again when the language changes, so that it shows the names in the new language.
  const isAndroidsOwn = isVka && device.os === 'android';
  return (
    <View>
      <ItemPicker
        key={isAndroidsOwn ? localeCode : undefined}
        label={label}
        items={items}
        selectedItem={items.find(({ isoCode }) => isoCode === selected)}
        keyExtractor={getIsoCode}
        valueExtractor={getIsoCode}
        labelExtractor={getName}
        onItemChange={(item) => {
          if (item) onChange(item.isoCode);
        }}
        showPickerAsKeyboard
        withOptions
        optionTitle={label}
        languageOverride={localeCode}
        automationId={automationId}
      />
      {!isAndroidsOwn && (
        <View aria-hidden style={styles.arrow}>
          <SvgRes.BottomArrow />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ arrow: { position: 'absolute', right: -15, bottom: -1, pointerEvents: 'none' } });
