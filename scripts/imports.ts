import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, posix, sep } from 'node:path';
import { parse } from '@babel/parser';
import type { Node } from '@babel/types';
import { findStaleReads, type Module, readModule } from './staleReads.ts';

/**
 * The layers of some folders, from top to bottom. A file may import from its own folder and from lower layers, but not
 * from another folder in the same layer. Folders that are not listed may import from all others, but no listed folder
 * may import from them. In `src`, every folder must be listed.
 */
const layersByFolder: Record<string, string[][]> = {
  src: [
    ['app'],
    ['features'],
    ['ui'],
    ['framework', 'design'],
    ['store'],
    ['data'],
    ['commerce'],
    ['core'],
    ['i18n'],
    ['env'],
    ['platform'],
    ['records'],
  ],
  backend: [
    ['server'],
    ['routes'],
    ['shopperRoutes', 'shop'],
    ['europe', 'india'],
    ['checkout'],
    ['orders', 'favourites'],
    ['content', 'recommendations', 'reviews', 'webSites'],
    ['cart', 'pictures'],
    ['loyalty'],
    ['catalogue'],
    ['baseStores', 'stores'],
    ['members'],
    ['page'],
    ['http', 'money'],
    ['barcode', 'clock', 'countries', 'languages', 'random'],
  ],
  'src/features/product-page': [['editions'], ['parts'], ['page'], ['rules'], ['types'], ['analytics'], ['model']],
};

/**
 * Packages that every folder may import, because they only compute. All others may use the phone or the network, so the
 * app may import them only in src/platform.
 */
const computingPackages = ['react', 'redux', 'react-redux', 'redux-thunk', 'formik', 'dayjs', 'lodash', 'semver'];
/**
 * The package with the icons. Only src/design may import it. All other folders use the icon component from src/design.
 */
const iconPackage = 'lucide-react-native';

const testFilePattern = /(\.test|[tT]esting)\.tsx?$|^src\/app\/shopper\//;
const assetPattern = /\.(json|png|jpe?g|gif|webp|svg|ttf|otf|woff2?|mp4|mov|webm|mp3|wav)$/i;

type Import = { name: string; line: number; typesOnly: boolean };
/** For each file or feature, what it imports, with the place (file:line) of the import. */
type Graph = Map<string, Map<string, string>>;

/**
 * Returns a message for each forbidden or circular import in `src`, `backend` and the root `index.ts`, and for each
 * component that renders outdated values.
 */
export function findImportFaults(folder = '.'): string[] {
  const faults = readdirSync(join(folder, 'src'))
    .filter((name) => !name.startsWith('.') && !layersByFolder.src?.flat().includes(name))
    .map(
      (name) => `src/${name} has no place in the order. Move it into one of: ${layersByFolder.src?.flat().join(', ')}.`,
    );
  const files = findFilesToCheck(folder);
  const features: Graph = new Map();
  // A module can have another version for browsers (`.web.ts`), so the bundles for phones and for browsers can have
  // different circular imports.
  const endings = ['.ts', '.tsx', '.js'];
  const bundles = [endings, [...endings.map((ending) => `.web${ending}`), ...endings]].map((endings) => ({
    endings: ['', ...endings, ...endings.map((ending) => `/index${ending}`)],
    graph: new Map() as Graph,
  }));

  const modules = new Map<string, Module>();
  const fileOf = (path: string) => bundles[0]?.endings.map((end) => path + end).find((fullPath) => files.has(fullPath));
  for (const file of files) {
    let imports: Import[] = [];
    try {
      const program = parseFile(file, readFileSync(join(folder, file), 'utf8'));
      imports = readImports(program);
      const find = (name: string) => fileOf(resolvePath(file, name) ?? name) ?? resolvePath(file, name) ?? name;
      if (file.startsWith('src/')) modules.set(file, readModule(program, file, find));
    } catch (error) {
      faults.push(`${file} cannot be read, so its imports are not checked: ${(error as Error).message}`);
    }
    for (const { name, line, typesOnly } of imports) {
      const place = `${file}:${line}`;
      const path = resolvePath(file, name);
      if (path !== undefined && assetPattern.test(path)) continue;
      const fault = path === undefined ? findPackageFault(file, name) : findPathFault(file, path);
      if (fault) faults.push(`${place} imports '${name}': ${fault}`);
      if (path === undefined) continue;

      const [from, to] = [getFeature(file), getFeature(path)];
      if (from && to && from !== to) addImport(features, from, to, place);
      if (typesOnly) continue;
      for (const { endings, graph } of bundles) {
        const target = endings.map((ending) => path + ending).find((candidate) => files.has(candidate));
        if (target) addImport(graph, file, target, place);
      }
    }
  }

  for (const place of findStaleReads(modules))
    faults.push(`${place}, and the compiler keeps that as it was at first. Use a hook (useTr) or a selector.`);
  for (const cycle of bundles.flatMap(({ graph }) => findImportCycles(graph)))
    faults.push(`${cycle} is a cycle of imports. Move what both sides need into a file of its own.`);
  for (const cycle of findImportCycles(features))
    faults.push(`${cycle} is a cycle of features. Move what closes it below the features: to ui or further down.`);
  return [...new Set(faults)];
}

function findFilesToCheck(folder: string): Set<string> {
  const files = ['src', 'backend']
    .filter((top) => existsSync(join(folder, top)))
    .flatMap((top) =>
      readdirSync(join(folder, top), { recursive: true, encoding: 'utf8' })
        .map((name) => `${top}/${name.split(sep).join('/')}`)
        .sort(),
    );
  if (existsSync(join(folder, 'index.ts'))) files.unshift('index.ts');
  return new Set(files.filter((file) => /\.(tsx?|js)$/.test(file) && !testFilePattern.test(file)));
}

/**
 * Returns the path of an import, from the project's folder, even if there is no such file. Returns `undefined` for a
 * package.
 */
function resolvePath(file: string, name: string): string | undefined {
  if (name.startsWith('@/')) return posix.join('src', name.slice(2));
  if (/^\.\.?(\/|$)/.test(name)) return posix.join(posix.dirname(file), name).replace(/\/$/, '');
}

const getFeature = (path: string) => /^src\/features\/([^/.]+)/.exec(path)?.[1];

function findPackageFault(file: string, name: string): string | undefined {
  const root = name.split('/', name.startsWith('@') ? 2 : 1).join('/');
  if (/^(backend|src\/platform)\//.test(file) || computingPackages.includes(root)) return;
  if (file === 'index.ts' && root === 'expo') return;
  if (file.startsWith('src/design/') && root === iconPackage) return;
  return 'only src/platform takes packages that do more than compute. Wrap what is needed there and import @/platform/...';
}

function findPathFault(file: string, path: string): string | undefined {
  if (!file.startsWith('backend/') && !path.startsWith('src/'))
    return 'the app takes code from src only. Move what both need into src.';
  for (const [base, layers] of Object.entries(layersByFolder)) {
    const [from, to] = [file, path].map((each) => getFirstPathPart(base, each));
    if (!from || !to || from === to) continue;
    const [above = -1, below = -1] = [from, to].map((name) => layers.findIndex((names) => names.includes(name)));
    if (above === -1 || below > above) continue;
    const allowed = [from, ...layers.slice(above + 1).flat()];
    const upwards = allowed.includes('core') ? ', or call it through src/core/runtime.ts' : '';
    return `${from} may import only from ${allowed.join(', ')}. Move what is needed to one of these${upwards}.`;
  }
  const [ownFeature, feature] = [getFeature(file), getFeature(path)];
  if (ownFeature && feature && ownFeature !== feature && !/^src\/features\/[^/]+(\/index)?$/.test(path))
    return `a feature shows the others only its index. Export it there and import '@/features/${feature}'.`;
}

/**
 * Returns the first part of the path after `base`, without an ending: "cart" for "backend/cart/bags.ts" after
 * "backend".
 */
const getFirstPathPart = (base: string, path: string) =>
  path.startsWith(`${base}/`) ? path.slice(base.length + 1).split(/[/.]/)[0] : undefined;

function parseFile(file: string, source: string) {
  // In .ts files, `<T>` is a type. In all others, it is a JSX element.
  const jsx = file.endsWith('.ts') ? [] : (['jsx'] as const);
  return parse(source, {
    sourceType: 'module',
    plugins: ['typescript', ...jsx],
    errorRecovery: true,
    attachComment: false,
  }).program;
}

function readImports(program: Node): Import[] {
  const imports: Import[] = [];
  const waiting: Node[] = [program];
  for (let node = waiting.pop(); node; node = waiting.pop()) {
    const { source, typesOnly = false } = getImport(node) ?? {};
    const name = getStringValue(source);
    if (name) imports.push({ name, line: node.loc?.start.line ?? 1, typesOnly });
    for (const child of Object.values(node).flat()) if (typeof child?.type === 'string') waiting.push(child);
  }
  return imports.sort((a, b) => a.line - b.line);
}

function getImport(node: Node): { source?: Node | null; typesOnly?: boolean } | undefined {
  switch (node.type) {
    case 'ImportDeclaration':
    case 'ExportNamedDeclaration':
    case 'ExportAllDeclaration': {
      const parts = 'specifiers' in node ? node.specifiers : [];
      return { source: node.source, typesOnly: isTypeOnly(node) || (parts.length > 0 && parts.every(isTypeOnly)) };
    }
    case 'TSImportType':
      return { source: node.argument, typesOnly: true };
    case 'TSExternalModuleReference':
      return { source: node.expression };
    case 'CallExpression': {
      const { callee } = node;
      const loads = callee.type === 'Import' || (callee.type === 'Identifier' && callee.name === 'require');
      return loads ? { source: node.arguments[0] } : undefined;
    }
  }
}

function getStringValue(node?: Node | null): string | null | undefined {
  if (node?.type === 'StringLiteral') return node.value;
  if (node?.type === 'TemplateLiteral') return node.quasis[0]?.value.cooked;
}

const isTypeOnly = (node: Node) =>
  ('importKind' in node && node.importKind === 'type') || ('exportKind' in node && node.exportKind === 'type');

function addImport(graph: Graph, from: string, to: string, place: string) {
  const targets = graph.get(from) ?? new Map<string, string>();
  graph.set(from, targets);
  if (!targets.has(to)) targets.set(to, place);
}

/**
 * Returns the cycles, each as a chain of places (file:line). An import belongs to at most one cycle, so that the list
 * stays short even if many files import each other. Without the listed imports, no cycle is left.
 */
function findImportCycles(graph: Graph): string[] {
  const cycles: string[] = [];
  const unfollowed = new Map([...graph].map(([from, targets]) => [from, targets.keys()]));
  const finished = new Set<string>();
  for (const start of graph.keys()) {
    const path = [start];
    const positions = new Map([[start, 0]]);
    for (let from = path.at(-1); from !== undefined; from = path.at(-1)) {
      const next = unfollowed.get(from)?.next().value;
      const position = next === undefined ? undefined : positions.get(next);
      if (next === undefined) {
        finished.add(from);
        positions.delete(from);
        path.pop();
      } else if (position !== undefined) {
        const cycle = [next, ...path.splice(position + 1)];
        for (const name of cycle.slice(1)) positions.delete(name);
        cycles.push(formatImportCycle(cycle, graph));
      } else if (!finished.has(next)) {
        positions.set(next, path.length);
        path.push(next);
      }
    }
  }
  return cycles;
}

/** Begins with the alphabetically first name, so that the same cycle always gives the same text. */
function formatImportCycle(cycle: string[], graph: Graph): string {
  const first = cycle.indexOf([...cycle].sort()[0] ?? '');
  const names = [...cycle.slice(first), ...cycle.slice(0, first)];
  const places = names.map((name, at) => graph.get(name)?.get(names[(at + 1) % names.length] ?? ''));
  return [...places, places[0]].join(' → ');
}
