export { StatelessStepper } from './StatelessStepper';
export { Step } from './Step';
export { StepIndicator } from './StepIndicator';
