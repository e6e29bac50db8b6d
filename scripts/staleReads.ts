import type { Node } from '@babel/types';

/** An export of another module. */
type Source = { module: string; name: string };
type NamedPlace = { name: string; line: number };
/** What a function does during the call itself, without the callbacks that run later. */
type FunctionBody = {
  reads: NamedPlace[];
  calls: NamedPlace[];
  /** The function that this function returns. */
  returnedFunction?: FunctionBody;
  /** The function that has created this function: `flag` in `const bopisEnabled = flag('app_bopis')`. */
  createdBy?: string;
};

export type Module = {
  /** The module's imports and re-exports, by the names that they have in this module. */
  links: Map<string, Source>;
  /** The modules that this module re-exports as a whole. */
  fullReexports: string[];
  functions: Map<string, FunctionBody>;
  /** The module's components and hooks. */
  components: FunctionBody[];
};

/**
 * Values that can change without a new rendering of the component. With `deep`, a component is also reported if it
 * calls a function that reads the value.
 */
const changingValues: Record<string, { members: RegExp; deep?: boolean }> = {
  'src/i18n tr': { members: /./, deep: true },
  'src/core/runtime runtime': { members: /^getState$/, deep: true },
  'src/core/client VellsClient': { members: /^getInstance$/ },
  'src/platform/device device': { members: /^window$/ },
};

/** These methods call their callback at once. All other functions may call it later. */
const synchronousMethods = /^(map|flatMap|filter|find|findLast|findIndex|some|every|reduce|forEach|sort|toSorted)$/;
const isComponentOrHook = (name: string) => /^([A-Z]|use[A-Z])/.test(name);

const childrenOf = (node: Node): Node[] =>
  Object.values(node)
    .flat()
    .filter((child) => typeof child?.type === 'string');
const nameOf = (node?: Node | null) => (node?.type === 'Identifier' ? node.name : '');
const isFunction = (node?: Node | null): node is Node =>
  /^(FunctionDeclaration|(Arrow)?FunctionExpression|ObjectMethod|ClassMethod)$/.test(node?.type ?? '');

function findChangingValue(node: Node, imports: Map<string, Source>) {
  if (node.type !== 'MemberExpression') return undefined;
  const source = imports.get(nameOf(node.object));
  const place = source && changingValues[`${source.module.replace(/(\/index)?\.tsx?$/, '')} ${source.name}`];
  return place?.members.test(nameOf(node.property)) ? place : undefined;
}

/** `isDeep`: the function is not a component or hook itself, but a component may render its result. */
function readBody(code: Node, imports: Map<string, Source>, isDeep: boolean): FunctionBody {
  const body: FunctionBody = { reads: [], calls: [] };
  const localNames = new Set<string>();
  const visit = (node: Node, runsNow: boolean) => {
    if (isFunction(node) && !runsNow) return;
    if ('params' in node) for (const param of node.params as Node[]) localNames.add(nameOf(param));
    if (node.type === 'VariableDeclarator') localNames.add(nameOf(node.id));
    const line = node.loc?.start.line ?? 1;
    const called = node.type === 'CallExpression' ? node.callee : undefined;
    if (called?.type === 'Identifier' && !localNames.has(called.name)) body.calls.push({ name: called.name, line });
    // A function of `tr` reads the language even if it is only passed on, as in `keys.map(tr.string)`. Any other
    // function only counts if this code calls it.
    const reader = called ?? (node.type === 'MemberExpression' && nameOf(node.object) === 'tr' ? node : undefined);
    const place = reader && findChangingValue(reader, imports);
    if (
      place &&
      reader?.type === 'MemberExpression' &&
      !localNames.has(nameOf(reader.object)) &&
      (place.deep || !isDeep)
    )
      body.reads.push({ name: `${nameOf(reader.object)}.${nameOf(reader.property)}`, line });
    const isLoop = called?.type === 'MemberExpression' && synchronousMethods.test(nameOf(called.property));
    for (const child of childrenOf(node)) visit(child, isLoop);
  };
  visit(code, true);
  const codeBody = (code as { body?: Node }).body;
  if (isFunction(codeBody)) body.returnedFunction = readBody(codeBody, imports, isDeep);
  return body;
}

/** Reads the imports, functions and components of a file. `find` returns the path of an imported module. */
export function readModule(program: Node, file: string, find: (name: string) => string): Module {
  const module: Module = { links: new Map(), fullReexports: [], functions: new Map(), components: [] };
  const { links, functions } = module;
  for (const node of childrenOf(program)) {
    if (node.type === 'ExportAllDeclaration') module.fullReexports.push(find(node.source.value));
    if (node.type !== 'ImportDeclaration' && node.type !== 'ExportNamedDeclaration') continue;
    const from = node.source ? find(node.source.value) : file;
    for (const part of node.specifiers) {
      if (part.type === 'ImportSpecifier') links.set(part.local.name, { module: from, name: nameOf(part.imported) });
      if (part.type === 'ExportSpecifier' && (node.source || nameOf(part.exported) !== part.local.name))
        links.set(nameOf(part.exported), { module: from, name: part.local.name });
    }
  }
  const visit = (node: Node, isTop: boolean) => {
    const code = node.type === 'VariableDeclarator' ? node.init : node;
    const name = 'id' in node ? nameOf(node.id as Node) : '';
    if (name && isFunction(code)) {
      if (isComponentOrHook(name)) module.components.push(readBody(code, links, false));
      // The result of an async function arrives too late to be rendered.
      else if (isTop && !('async' in code && code.async)) functions.set(name, readBody(code, links, true));
    } else if (name && isTop && code?.type === 'CallExpression')
      functions.set(name, { reads: [], calls: [], createdBy: nameOf(code.callee) });
    for (const child of childrenOf(node)) visit(child, isTop && !isFunction(node));
  };
  visit(program, true);
  return module;
}

/**
 * Returns the places (file:line) where a component renders a value that can change without a new rendering. React
 * Compiler keeps the first value there. Code that runs later, such as an event handler, may read anything, and so may a
 * function that serves as a selector.
 */
export function findStaleReads(modules: ReadonlyMap<string, Module>): string[] {
  const find = ({ module: file, name }: Source): { file: string; body: FunctionBody } | undefined => {
    const { functions, links, fullReexports } = modules.get(file) ?? {};
    const body = functions?.get(name);
    if (body) return { file, body };
    const link = links?.get(name);
    if (link) return find(link);
    for (const star of fullReexports ?? []) {
      const reexport = find({ module: star, name });
      if (reexport) return reexport;
    }
  };
  const results = new Map<FunctionBody | undefined, boolean>([[undefined, false]]);
  /**
   * Returns true if a function reads a changing value. With `checksReturnedFunction`, checks the function that it
   * returns instead.
   */
  const isReader = (file: string, name: string, checksReturnedFunction = false): boolean => {
    const declaration = isComponentOrHook(name) ? undefined : find({ module: file, name });
    const body = checksReturnedFunction ? declaration?.body.returnedFunction : declaration?.body;
    if (declaration && body && !results.has(body)) {
      const { reads, calls, createdBy } = body;
      // Stored before the real result, because functions that call each other would otherwise never end this search.
      results.set(body, false);
      const callsReader = calls.some((call) => isReader(declaration.file, call.name));
      results.set(
        body,
        reads.length > 0 || callsReader || (createdBy !== undefined && isReader(declaration.file, createdBy, true)),
      );
    }
    return results.get(body) === true;
  };
  return [...modules].flatMap(([file, { components }]) =>
    components
      .flatMap(({ reads, calls }) => [...reads, ...calls.filter(({ name }) => isReader(file, name))])
      .map(({ name, line }) => `${file}:${line} draws what '${name}' reads`),
  );
}
