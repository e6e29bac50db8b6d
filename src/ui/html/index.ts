export { VellsHTML } from './VellsHTML';
