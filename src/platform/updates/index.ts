import { reload } from '@/platform/device';
import { stage } from '@/platform/stage';

export type RunningUpdate = { label: string; deploymentKey: string };
export type UpdatePackage = RunningUpdate & {
  downloadUrl: string;
  packageHash: string;
  appVersion: string;
  failedInstall: boolean;
  isMandatory: boolean;
  isPending: boolean;
  packageSize: number;
};

export type Updates = {
  /** Resolves to the update that the app runs now, or to null if there is none. */
  running(): Promise<RunningUpdate | null>;
  /** Resolves to the update that the next start will run, or to null if there is none. */
  pending(): Promise<RunningUpdate | null>;
  download(update: UpdatePackage): Promise<UpdatePackage>;
  install(local: UpdatePackage, mode: 'immediate', minimumBackground: 0): Promise<void>;
  restart(): void;
};

let runningUpdate: RunningUpdate | null = null;
let pendingUpdate: RunningUpdate | null = null;

const simulatedService: Updates = {
  running: () => stage.answer('updates', 'running', [], runningUpdate),
  pending: () => stage.answer('updates', 'pending', [], pendingUpdate),
  async download(update) {
    const local = await stage.answer('updates', 'download', [update], update);
    if (local.packageHash !== update.packageHash) throw new Error(`${update.label} arrived damaged or changed`);
    return local;
  },
  async install(local, mode, minimumBackground) {
    await stage.answer('updates', 'install', [local, mode, minimumBackground], undefined);
    pendingUpdate = { label: local.label, deploymentKey: local.deploymentKey };
  },
  restart() {
    stage.record('updates', 'restart', []);
    runningUpdate = pendingUpdate ?? runningUpdate;
    pendingUpdate = null;
    reload();
  },
};

/** Undefined unless the stage turns on the simulated update service. No build contains a real one. */
export let updates: Updates | undefined;

function setServiceAvailable(isPresent: boolean): void {
  updates = isPresent ? simulatedService : undefined;
}

stage.listen('updates', 'present', setServiceAvailable);
// Done while the script loads, because the app asks for the running update when it starts.
if (stage.isOn && stage.start.update) {
  runningUpdate = { label: stage.start.update, deploymentKey: 'staged' };
  setServiceAvailable(true);
}
stage.onReset(() => {
  setServiceAvailable(false);
  runningUpdate = null;
  pendingUpdate = null;
});
stage.addButton('updates', 'The service is there', () => stage.emit('updates', 'present', true));
stage.addButton('updates', 'The service is gone', () => stage.emit('updates', 'present', false));
