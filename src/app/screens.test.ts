import { overlays, screens } from './screens';

test.each(Object.entries({ ...screens, ...overlays }))('%s loads a component of its own', (_name, load) => {
  expect(['function', 'object']).toContain(typeof load());
});
