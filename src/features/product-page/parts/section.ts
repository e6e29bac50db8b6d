import type { ComponentType } from 'react';
import type { VariantOption } from '@/records/product';
import type { PageProduct } from '../model/product';
import type { Page } from '../page/usePage';
import type { Rules } from '../rules';
import type { PageProps } from '../types';

/** Where the shopper could pick it up, and how he chooses another store. */
export type StoreChoice = {
  componentId: string;
  variantOption?: VariantOption;
  userUid?: string;
  handleSelectStore: (store: { storeId?: string }) => unknown;
};

export type SectionProps = PageProps & { page: Page; store: StoreChoice; edition: Rules };

export type Section = {
  key: string;
  Part: ComponentType<SectionProps>;
  /** A switch of the back end. Without one the section is always there. */
  flag?: () => boolean;
  isFor?: (product: PageProduct) => boolean;
};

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
