import { type ComponentType, createElement } from 'react';
import { getRegionSpecificData } from '@/env';

type Loader<Props> = () => ComponentType<Props>;

/** One component that is drawn by the edition's own. Only that one's module is loaded, when it is first drawn. */
export const withRegion =
  <Props extends object>(vka: Loader<Props>, vke: Loader<Props>, merak: Loader<Props>) =>
  (props: Props) =>
    createElement(getRegionSpecificData(vka, vke, merak)(), props);
