export { Barcode } from './Barcode';
export { useFullBrightness } from './brightness';
