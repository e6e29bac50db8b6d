import { type Environment, environments } from '@/env';
import { environment } from '@/platform/device';
import { mask } from '@/platform/stage';
import { Text, View } from '@/platform/ui';
import { TouchableRow } from '../frame/TouchableRow';
import { formatJson, MenuButton, menuStyles } from './kit';

export const EnvironmentList = ({ onChoose }: { onChoose: (name: string) => void }) => (
  <>
    {Object.keys(environments).map((name) => (
      <TouchableRow
        key={name}
        text={`${name} ${name === (environment.envName ?? 'prod') ? '[active]' : ''}`}
        onPress={() => onChoose(name)}
      />
    ))}
  </>
);

/** Secret settings that `mask` does not hide, because their names do not show that they are secret. */
const secretSettings = [
  'clientKey',
  'cryptoKeyValue',
  'devId',
  'key',
  'newRelic',
  'passkey',
  'publicKey',
  'secretKey',
  'signingKey',
];

export const formatSettings = (record: Environment | undefined) =>
  formatJson(
    JSON.parse(
      JSON.stringify(mask(record) ?? {}, (name, value) => (value && secretSettings.includes(name) ? '***' : value)),
    ),
  );

type DetailProps = { name: string; onSwitched: () => void; onBack: () => void };

export const EnvironmentDetail = ({ name, onSwitched, onBack }: DetailProps) => (
  <View>
    <MenuButton
      dark
      label={`Switch to [${name}] env`}
      onPress={() => environment.setEnv(name).then(onSwitched, console.warn)}
    />
    <MenuButton label="Back" onPress={onBack} />
    <Text selectable style={menuStyles.code}>
      {formatSettings(environments[name])}
    </Text>
  </View>
);
