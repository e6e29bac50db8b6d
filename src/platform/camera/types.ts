export type BarcodeScannerProps = {
  /** Codes are read only while this is true. */
  active: boolean;
  /** Called many times a second while a code is in view. */
  onRead: (read: { data: string }) => void;
};
