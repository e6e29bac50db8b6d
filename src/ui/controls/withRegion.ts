import { type ComponentType, createElement } from 'react';
import { getRegionSpecificData } from '@/env';

type Loader<Props> = () => ComponentType<Props>;

/**
 * Creates a component that draws the version of the current edition. The module of that version is loaded at the first
 * render, and the others never.
 */
export const withRegion =
  <Props extends object>(vka: Loader<Props>, vke: Loader<Props>, merak: Loader<Props>) =>
  (props: Props) =>
    createElement(getRegionSpecificData(vka, vke, merak)(), props);
