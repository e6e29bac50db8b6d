import type { ComponentType } from 'react';
import type { PageProduct } from '../model/product';
import type { Page } from '../page/useProductPage';
import type { EditionRules } from '../rules';
import type { PageProps } from '../types';

export type SectionProps = PageProps & { page: Page; edition: EditionRules };

type Part = ComponentType<SectionProps>;
type Condition = {
  /** The section is only shown if this function returns true. It reads the feature flags of the back end. */
  flag?: () => boolean;
  isFor?: (product: PageProduct) => boolean;
};
/** A section without conditions is always shown. */
export type Section = Part | ({ Part: Part } & Condition);

/** A group of sections with a common layout. */
export type Block = {
  key: 'pictures' | 'name' | 'sizes' | 'shipping' | 'details' | 'more';
  /** True if the block can appear before the product has loaded, with the data from the product list. */
  isEarly?: boolean;
  /** "wide" reaches from edge to edge, "close" has little space above and none below, "ruled" has a line above. */
  look?: 'wide' | 'close' | 'ruled';
  isFor?: (product: PageProduct) => boolean;
  sections: Section[];
};
