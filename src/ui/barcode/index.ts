export { Barcode, calculateWidth } from './Barcode';
export { endQRCodeSession, startQRCodeSession, useFullBrightness } from './brightness';
