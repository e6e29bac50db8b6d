import { device } from '@/platform/device';
import { Pressable, Text } from '@/platform/ui';
import { type RunningUpdate, type UpdatePackage, updates } from '@/platform/updates';
import { MenuButton, menuStyles } from './kit';

export type Deployment = { name: string; key: string };

/** A release, as the API of the update service returns it. */
export type Release = {
  label: string;
  upload_time: number;
  description?: string;
  is_disabled: boolean;
  is_mandatory: boolean;
  original_label?: string;
  original_deployment?: string;
  target_binary_range: string;
  blob_url: string;
  package_hash: string;
  size: number;
  /** Present if the service reports an error. All other fields are then missing. */
  message?: string;
};

const Title = ({ text, onPress }: { text: string; onPress?: () => void }) => (
  <Text role={onPress ? 'button' : 'heading'} style={menuStyles.title} onPress={onPress}>
    {text}
  </Text>
);
const Line = ({ text }: { text: string }) => <Text style={menuStyles.text}>{text}</Text>;

type LanesProps = {
  lanes: Deployment[];
  current: RunningUpdate | null;
  deploymentKey: string;
  onOpen: (lane: Deployment) => void;
};

export function LaneListPage({ lanes, current, deploymentKey, onOpen }: LanesProps) {
  const runningLane = lanes.find(({ key }) => key === current?.deploymentKey)?.name ?? '';
  return (
    <>
      <Title text="Select A Lane" />
      {!lanes.length && <Line text="No lanes setup for app" />}
      {lanes.map((lane) => (
        <Pressable key={lane.key} role="button" onPress={() => onOpen(lane)}>
          <Text style={[menuStyles.text, lane.key === deploymentKey && menuStyles.bold]}>{lane.name}</Text>
        </Pressable>
      ))}
      <Title text="Current Release" />
      <Line text={current ? `${runningLane} ${current.label}` : 'Bundled'} />
      <Title text="Native App" />
      <Line text={device.appVersion} />
    </>
  );
}

const describeOrigin = ({ original_deployment, original_label }: Release) =>
  original_deployment ? `Promoted from ${original_deployment} ${original_label ?? ''} On` : 'Released on';

type LaneProps = { lane: Deployment; releases: Release[]; onBack: () => void; onOpen: (release: Release) => void };

export const ReleaseListPage = ({ lane, releases, onBack, onOpen }: LaneProps) => (
  <>
    <Title text={lane.name} onPress={onBack} />
    {!releases.length && <Line text="No release in this lane" />}
    {releases.map((release) => (
      <Pressable key={release.label} role="button" onPress={() => onOpen(release)}>
        <Text style={[menuStyles.text, menuStyles.bold]}>{release.label}</Text>
        <Line text={`${describeOrigin(release)} ${new Date(release.upload_time).toLocaleString()}`} />
      </Pressable>
    ))}
  </>
);

export const toUpdatePackage = (release: Release, deploymentKey = ''): UpdatePackage => ({
  downloadUrl: release.blob_url,
  packageHash: release.package_hash,
  label: release.label,
  deploymentKey,
  appVersion: release.target_binary_range,
  failedInstall: false,
  isMandatory: false,
  isPending: false,
  packageSize: release.size,
});

async function installUpdate(update: UpdatePackage) {
  if (!updates) return;
  await updates.install(await updates.download(update), 'immediate', 0);
  if ((await updates.pending())?.label === update.label) updates.restart();
  else console.warn('Pending does not match requested?');
}

const formatYesOrNo = (is: boolean) => (is ? 'Yes' : 'No');

type ReleaseProps = { lane: Deployment; release: Release; onBack: () => void };

export function ReleasePage({ lane, release, onBack }: ReleaseProps) {
  if (release.message) return <Line text={release.message} />;
  const rows: [string, string | undefined][] = [
    ['Release Date', new Date(release.upload_time).toLocaleTimeString()],
    ['Description', release.description ?? ''],
    ['Disabled', formatYesOrNo(release.is_disabled)],
    ['Mandatory', formatYesOrNo(release.is_mandatory)],
    ['Original Label', release.original_label],
    ['Original SwimLane', release.original_deployment],
  ];
  return (
    <>
      <Title text={`${lane.name} - ${release.label}`} onPress={onBack} />
      {rows.map(([name, value]) => value !== undefined && <Line key={name} text={`${name}: ${value}`} />)}
      <MenuButton
        dark
        label="Use this release"
        onPress={() =>
          installUpdate(toUpdatePackage(release, lane.key)).catch((error) =>
            console.warn('codepush error catch', error),
          )
        }
      />
    </>
  );
}
