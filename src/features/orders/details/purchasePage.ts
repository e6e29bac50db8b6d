import type { ComponentProps } from 'react';
import type { Amount, PaymentDetailsUI } from '@/ui/purchase';
import type { Line } from '../model/records';
import type { ConditionalList, LabelledAction, TextWithId } from '../parts/conditionalList';

/** A question about a refund or an exchange, with its answer. */
export type Question = {
  text: string;
  title: string;
  answer: string;
  /**
   * True if the answer opens as a card within the page. Otherwise, it opens in a bubble that covers a part of the page.
   */
  isCard?: boolean;
  onOpen?: () => void;
  ids: Partial<Record<'row' | 'text' | 'icon' | 'title' | 'answer', string>>;
};

export type ShownLine = {
  key: string;
  /** The status of a return. */
  returnStatus?: ConditionalList<TextWithId>;
  question?: Question | false;
  /** The product that a press on the picture opens. */
  product: Line;
  hasPicture: boolean;
  name?: TextWithId | false;
  price?: TextWithId | false;
  details: ConditionalList<TextWithId>;
  /** These texts are shown side by side. */
  sizes: ConditionalList<TextWithId>;
  note?: TextWithId | false;
  links: ConditionalList<LabelledAction>;
  ids: LineTestIds;
};

export type LineTestIds = Partial<
  Record<
    | 'panel'
    | 'row'
    | 'picture'
    | 'column'
    | 'name'
    | 'code'
    | 'price'
    | 'color'
    | 'sizes'
    | 'size'
    | 'quantity'
    | 'note',
    string
  >
>;

/** Lines with the same status, such as the contents of one parcel or one return. */
export type Section = {
  key: string;
  id?: string;
  headings: ConditionalList<TextWithId>;
  buttons?: ConditionalList<LabelledAction>;
  /** The status of a return, if it is known. */
  progress?: { status: string; onOpen: () => void } | false;
  /** True if a line separates the tracking of a return from the question about the refund. */
  hasRuler?: boolean;
  lines: ShownLine[];
};

type Payment = ComponentProps<typeof PaymentDetailsUI> & {
  id?: string;
  /** The brand of the card. `text` contains the last digits of its number. */
  card?: string;
  text?: TextWithId;
};

export type Block = {
  id?: string;
  title: TextWithId;
  texts?: ConditionalList<TextWithId>;
  barcode?: string;
  barcodeId?: string;
  payments?: Payment[];
};

/**
 * The contents of a purchase page. Online orders and store purchases of all editions are converted to this type, so
 * that `PurchaseDetails` can draw them all.
 */
export type PurchasePage = {
  ids?: Partial<Record<'page' | 'header' | 'overview' | 'summary' | 'amounts', string>>;
  title: TextWithId;
  /** Shown beside the title, for example to mark a store purchase. */
  mark?: TextWithId;
  texts: ConditionalList<TextWithId>;
  links?: ConditionalList<LabelledAction>;
  button?: LabelledAction | false;
  sections: ConditionalList<Section>;
  blocks: ConditionalList<Block>;
  amounts: ConditionalList<Amount>;
};
