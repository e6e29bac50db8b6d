export type BarcodeScannerProps = {
  /** Codes are read only while this is true. */
  active: boolean;
  /** Called many times a second while the camera sees a code. */
  onRead: (code: { data: string }) => void;
};
