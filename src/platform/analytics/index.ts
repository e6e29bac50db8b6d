export { analytics, type Client, type ClientSettings, type Properties } from './analytics';
export { type CrashSettings, crash } from './crash';
export { type ReplaySettings, replay } from './replay';
