import { useEffect, useState } from 'react';
import { KLNetwork } from '@/core/network';
import { constants, device } from '@/platform/device';
import { Text } from '@/platform/ui';
import { type RunningUpdate, updates } from '@/platform/updates';
import type { AppConfig } from '../frame/types';
import { menuStyles } from './kit';
import { type Deployment, LaneListPage, type Release, ReleaseListPage, ReleasePage } from './releases';

type Page =
  | { view: 'loading' }
  | { view: 'swimLanes' }
  | { view: 'swimLane'; lane: Deployment; releases: Release[] }
  | { view: 'release'; lane: Deployment; releases: Release[]; release: Release };

type Codepush = NonNullable<NonNullable<AppConfig['env']>['codepush']>;

/** Lets a developer run any update that was published for this version of the app. */
export function CodePushDevMenu({ appConfig }: { appConfig: AppConfig }) {
  const token = constants?.AppCenterToken;
  const codepush = appConfig.env?.codepush;
  if (!token || !codepush) return <Text style={menuStyles.text}>Native build does not include CodePush support.</Text>;
  return <Updates token={token} codepush={codepush} />;
}

function Updates({ token, codepush }: { token: string; codepush: Codepush }) {
  const { name, deploymentKey } = codepush[device.os];
  const [page, setPage] = useState<Page>({ view: 'loading' });
  const [lanes, setLanes] = useState<Deployment[]>([]);
  const [current, setCurrent] = useState<RunningUpdate | null>(null);
  const [api] = useState(() => new KLNetwork({ baseURL: codepush.apiUrl, headers: { 'X-API-Token': token } }));
  const root = `/v0.1/apps/${name}/deployments`;

  useEffect(() => {
    updates?.running().then(setCurrent, console.warn);
    api.get(root).then(({ data }) => {
      setLanes(data as Deployment[]);
      setPage({ view: 'swimLanes' });
    }, console.warn);
  }, [api, root]);

  async function openLane(lane: Deployment) {
    setPage({ view: 'loading' });
    const { data } = await api.get(`${root}/${encodeURIComponent(lane.name)}/releases`);
    const releases = (data as Release[])
      .filter((release) => release.target_binary_range === device.appVersion && !release.is_disabled)
      .reverse();
    setPage({ view: 'swimLane', lane, releases });
  }

  switch (page.view) {
    case 'loading':
      return <Text style={menuStyles.text}>Loading...</Text>;
    case 'swimLanes':
      return (
        <LaneListPage
          lanes={lanes}
          current={current}
          deploymentKey={deploymentKey}
          onOpen={(lane) => openLane(lane).catch(console.warn)}
        />
      );
    case 'swimLane':
      return (
        <ReleaseListPage
          {...page}
          onBack={() => setPage({ view: 'swimLanes' })}
          onOpen={(release) => setPage({ ...page, view: 'release', release })}
        />
      );
    case 'release':
      return <ReleasePage {...page} onBack={() => setPage({ ...page, view: 'swimLane' })} />;
  }
}
