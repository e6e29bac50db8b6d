import type { ComponentProps } from 'react';
import type { Amount, PaymentDetailsUI } from '@/ui/purchase';
import type { Line } from '../model/records';
import type { Action, Said, Sometimes } from '../parts/shown';

/** What a shopper may ask about a return, with the answer. */
export type Question = { text: string; title: string; answer: string; onOpen?: () => void };

export type ShownLine = {
  key: string;
  /** What a press on the picture opens. */
  product: Line;
  hasPicture: boolean;
  name?: Said | false;
  price?: Said | false;
  details: Sometimes<Said>;
  /** Side by side. */
  sizes: Sometimes<Said>;
  note?: Said | false;
  links: Sometimes<Action>;
  ids: LineIds;
};

export type LineIds = Partial<
  Record<'panel' | 'picture' | 'name' | 'code' | 'price' | 'color' | 'size' | 'quantity' | 'note' | 'buyAgain', string>
>;

/** Lines that are in the same place: one parcel, one return, what still waits. */
export type Section = {
  key: string;
  headings: Sometimes<Said>;
  buttons?: Sometimes<Action>;
  /** How far a return has come, where that is known. */
  progress?: { status: string; onOpen: () => void } | false;
  question?: Question | false;
  lines: ShownLine[];
};

type Payment = ComponentProps<typeof PaymentDetailsUI> & { text?: string };

export type Block = {
  title: Said;
  texts?: Sometimes<Said>;
  barcode?: string;
  payments?: Payment[];
};

/** Any purchase, wherever and however it was made: each kind says what it has of these, and all are drawn alike. */
export type PurchasePage = {
  title: Said;
  /** Beside the title, such as that it was bought in a store. */
  mark?: Said;
  texts: Sometimes<Said>;
  links?: Sometimes<Action>;
  button?: Action | false;
  sections: Sometimes<Section>;
  blocks: Sometimes<Block>;
  amounts: Sometimes<Amount>;
};
