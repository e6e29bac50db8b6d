export { SVellsHTML, VellsHTML } from './VellsHTML';
