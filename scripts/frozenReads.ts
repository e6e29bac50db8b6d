import type { Node } from '@babel/types';

/** A name of another module. */
type Source = { module: string; name: string };
type Use = { name: string; line: number };
/** What runs as soon as a function is called. */
type Body = {
  reads: Use[];
  calls: Use[];
  /** Of a function that gives another one. */
  given?: Body;
  /** Who has given it: `flag` in `const bopisEnabled = flag('app_bopis')`. */
  giver?: string;
};

export type Module = {
  imports: Map<string, Source>;
  exports: Map<string, Source>;
  /** Modules that it gives on as a whole. */
  stars: string[];
  functions: Map<string, Body>;
  /** Its components and hooks. */
  drawn: Body[];
};

/** Members that change without telling the component. `deep`: also where a function reads them that is called there. */
const places: Record<string, { members: RegExp; deep?: boolean }> = {
  'src/i18n tr': { members: /./, deep: true },
  'src/core/runtime runtime': { members: /^getState$/, deep: true },
  'src/core/client VellsClient': { members: /^getInstance$/ },
  'src/platform/device device': { members: /^window$/ },
};

/** These run what they are given at once; everybody else keeps it for later. */
const runsAtOnce = /^(map|flatMap|filter|find|findLast|findIndex|some|every|reduce|forEach|sort|toSorted)$/;
const isDrawn = (name: string) => /^([A-Z]|use[A-Z])/.test(name);

const childrenOf = (node: Node): Node[] =>
  Object.values(node)
    .flat()
    .filter((child) => typeof child?.type === 'string');
const nameOf = (node?: Node | null) => (node?.type === 'Identifier' ? node.name : '');
const isFunction = (node?: Node | null): node is Node =>
  /^(FunctionDeclaration|(Arrow)?FunctionExpression|ObjectMethod|ClassMethod)$/.test(node?.type ?? '');

function placeOf(node: Node, imports: Map<string, Source>) {
  if (node.type !== 'MemberExpression') return undefined;
  const source = imports.get(nameOf(node.object));
  const place = source && places[`${source.module.replace(/(\/index)?\.tsx?$/, '')} ${source.name}`];
  return place?.members.test(nameOf(node.property)) ? place : undefined;
}

/** `isDeep`: for a function that is no component, of which others draw what it gives. */
function readBody(code: Node, imports: Map<string, Source>, isDeep: boolean): Body {
  const body: Body = { reads: [], calls: [] };
  const own = new Set<string>();
  const visit = (node: Node, runsNow: boolean) => {
    if (isFunction(node) && !runsNow) return;
    if ('params' in node) for (const param of node.params as Node[]) own.add(nameOf(param));
    if (node.type === 'VariableDeclarator') own.add(nameOf(node.id));
    const line = node.loc?.start.line ?? 1;
    const called = node.type === 'CallExpression' ? node.callee : undefined;
    if (called?.type === 'Identifier' && !own.has(called.name)) body.calls.push({ name: called.name, line });
    // A text is read by each of its members, the others by being called.
    const reader = called ?? (node.type === 'MemberExpression' && nameOf(node.object) === 'tr' ? node : undefined);
    const place = reader && placeOf(reader, imports);
    if (place && reader?.type === 'MemberExpression' && !own.has(nameOf(reader.object)) && (place.deep || !isDeep))
      body.reads.push({ name: `${nameOf(reader.object)}.${nameOf(reader.property)}`, line });
    const isLoop = called?.type === 'MemberExpression' && runsAtOnce.test(nameOf(called.property));
    for (const child of childrenOf(node)) visit(child, isLoop);
  };
  visit(code, true);
  const given = (code as { body?: Node }).body;
  if (isFunction(given)) body.given = readBody(given, imports, isDeep);
  return body;
}

/** `find` gives the file of an imported module. */
export function readModule(program: Node, file: string, find: (name: string) => string): Module {
  const module: Module = { imports: new Map(), exports: new Map(), stars: [], functions: new Map(), drawn: [] };
  const { imports, exports, functions } = module;
  for (const node of childrenOf(program)) {
    if (node.type === 'ExportAllDeclaration') module.stars.push(find(node.source.value));
    if (node.type !== 'ImportDeclaration' && node.type !== 'ExportNamedDeclaration') continue;
    const from = node.source ? find(node.source.value) : file;
    for (const part of node.specifiers) {
      if (part.type === 'ImportSpecifier') imports.set(part.local.name, { module: from, name: nameOf(part.imported) });
      if (part.type === 'ExportSpecifier') exports.set(nameOf(part.exported), { module: from, name: part.local.name });
    }
  }
  const visit = (node: Node, isTop: boolean) => {
    const code = node.type === 'VariableDeclarator' ? node.init : node;
    const name = 'id' in node ? nameOf(node.id as Node) : '';
    if (name && isFunction(code)) {
      if (isDrawn(name)) module.drawn.push(readBody(code, imports, false));
      // What comes later is not drawn.
      else if (isTop && !('async' in code && code.async)) functions.set(name, readBody(code, imports, true));
    } else if (name && isTop && code?.type === 'CallExpression')
      functions.set(name, { reads: [], calls: [], giver: nameOf(code.callee) });
    for (const child of childrenOf(node)) visit(child, isTop && !isFunction(node));
  };
  visit(program, true);
  return module;
}

/**
 * Places (file:line) where a component draws what it has read from a changing place: the compiler keeps that as it was
 * at first. What runs later, such as a handler, may read anything, and so may the function that a selector is.
 */
export function findFrozenReads(modules: ReadonlyMap<string, Module>): string[] {
  const origin = ({ module: file, name }: Source, depth = 0): Source | undefined => {
    const module = modules.get(file);
    if (!module || depth > 9) return undefined;
    const next = module.exports.get(name) ?? module.imports.get(name);
    if (next && (next.module !== file || next.name !== name)) return origin(next, depth + 1);
    if (module.functions.has(name)) return { module: file, name };
    const imported = module.imports.get(name);
    if (imported) return origin(imported, depth + 1);
    for (const star of module.stars) {
      const found = origin({ module: star, name }, depth + 1);
      if (found) return found;
    }
  };
  const known = new Map<Body, boolean>();
  const reads = (body: Body | undefined, file: string): boolean => {
    if (!body) return false;
    const before = known.get(body);
    if (before !== undefined) return before;
    known.set(body, false);
    const isReader =
      body.reads.length > 0 ||
      body.calls.some(({ name }) => calls(name, file)) ||
      (body.giver !== undefined && calls(body.giver, file, ({ given }) => given));
    known.set(body, isReader);
    return isReader;
  };
  /** Whether a function reads such a place, or the one that it gives. */
  const calls = (name: string, file: string, part = (body: Body): Body | undefined => body): boolean => {
    if (isDrawn(name)) return false;
    const source = origin({ module: file, name });
    const body = source && modules.get(source.module)?.functions.get(source.name);
    return body !== undefined && source !== undefined && reads(part(body), source.module);
  };
  return [...modules].flatMap(([file, { drawn }]) =>
    drawn
      .flatMap((body) => [...body.reads, ...body.calls.filter(({ name }) => calls(name, file))])
      .map(({ name, line }) => `${file}:${line} draws what '${name}' reads`),
  );
}
