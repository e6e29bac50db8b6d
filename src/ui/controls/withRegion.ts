import { type ComponentType, createElement } from 'react';
import { getRegionSpecificData } from '@/env';

type Loader<Props> = () => ComponentType<Props>;

/**
 * Creates a component with a version for each regional edition. Only the module of the current edition's version is
 * loaded, when the component is first rendered.
 */
export const withRegion =
  <Props extends object>(vka: Loader<Props>, vke: Loader<Props>, merak: Loader<Props>) =>
  (props: Props) =>
    createElement(getRegionSpecificData(vka, vke, merak)(), props);
