export type BarcodeScannerProps = {
  /** Codes are read only meanwhile. */
  active: boolean;
  /** A code in view is read many times a second. */
  onRead: (read: { data: string }) => void;
};
