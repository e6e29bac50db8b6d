export { Barcode, calculateWidth } from './Barcode';
export { useFullBrightness } from './brightness';
