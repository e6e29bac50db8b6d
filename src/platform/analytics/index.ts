export { analytics, type Properties } from './analytics';
export { crash } from './crash';
export { replay } from './replay';
