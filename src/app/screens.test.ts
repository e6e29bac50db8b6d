import { overlays, screens } from './screens';

test.each(Object.entries({ ...screens, ...overlays }))('%s loads its component', (_name, load) => {
  expect(['function', 'object']).toContain(typeof load());
});
