export { Stepper } from './Stepper';
export { Swatch } from './Swatch';
export { Swatches } from './Swatches';
