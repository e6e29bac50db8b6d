import type { ComponentType } from 'react';
import type { PageProduct } from '../model/product';
import type { Page } from '../page/usePage';
import type { Rules } from '../rules';
import type { PageProps } from '../types';

export type SectionProps = PageProps & { page: Page; edition: Rules };

type Part = ComponentType<SectionProps>;
type Condition = {
  /** A switch of the back end. */
  flag?: () => boolean;
  isFor?: (product: PageProduct) => boolean;
};
/** Without a condition it is always there. */
export type Section = Part | ({ Part: Part } & Condition);

/** Sections that stand together. */
export type Block = {
  key: 'pictures' | 'name' | 'sizes' | 'shipping' | 'details' | 'more';
  /** What a list knows of the product is enough to begin with. */
  isEarly?: boolean;
  /** From edge to edge, close below the pictures, or below a line. */
  look?: 'wide' | 'close' | 'ruled';
  isFor?: (product: PageProduct) => boolean;
  sections: Section[];
};
