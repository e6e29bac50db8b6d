import type { ComponentProps } from 'react';
import type { Amount, PaymentDetailsUI } from '@/ui/purchase';
import type { Line } from '../model/records';
import type { Action, ConditionalList, TextWithId } from '../parts/conditionalList';

/** What a shopper may ask about a return, with the answer. */
export type Question = {
  text: string;
  title: string;
  answer: string;
  /** The answer opens as a card in the page, and not as a bubble over it. */
  isCard?: boolean;
  onOpen?: () => void;
  ids: Partial<Record<'row' | 'text' | 'icon' | 'title' | 'answer', string>>;
};

export type ShownLine = {
  key: string;
  /** How far a return has come. */
  state?: ConditionalList<TextWithId>;
  question?: Question | false;
  /** What a press on the picture opens. */
  product: Line;
  hasPicture: boolean;
  name?: TextWithId | false;
  price?: TextWithId | false;
  details: ConditionalList<TextWithId>;
  /** Side by side. */
  sizes: ConditionalList<TextWithId>;
  note?: TextWithId | false;
  links: ConditionalList<Action>;
  ids: LineIds;
};

export type LineIds = Partial<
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

/** Lines that are in the same place: one parcel, one return, what still waits. */
export type Section = {
  key: string;
  id?: string;
  headings: ConditionalList<TextWithId>;
  buttons?: ConditionalList<Action>;
  /** How far a return has come, where that is known. */
  progress?: { status: string; onOpen: () => void } | false;
  lines: ShownLine[];
};

type Payment = ComponentProps<typeof PaymentDetailsUI> & {
  id?: string;
  /** The brand of a card whose number stands in `text`. */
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

/** Any purchase, wherever and however it was made: each kind says what it has of these, and all are drawn alike. */
export type PurchasePage = {
  ids?: Partial<Record<'page' | 'header' | 'overview' | 'summary' | 'amounts', string>>;
  title: TextWithId;
  /** Beside the title, such as that it was bought in a store. */
  mark?: TextWithId;
  texts: ConditionalList<TextWithId>;
  links?: ConditionalList<Action>;
  button?: Action | false;
  sections: ConditionalList<Section>;
  blocks: ConditionalList<Block>;
  amounts: ConditionalList<Amount>;
};
