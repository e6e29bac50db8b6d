import type { Node } from '@babel/types';

const isFunction = (node: Node) =>
  ['FunctionDeclaration', 'FunctionExpression', 'ArrowFunctionExpression'].includes(node.type);

const childrenOf = (node: Node): Node[] =>
  Object.values(node)
    .flat()
    .filter((child) => typeof child?.type === 'string');

const nameOf = (node?: Node | null) => (node?.type === 'Identifier' ? node.name : '');

/** What the file calls the texts that it imports. */
function importedName(program: Node): string | undefined {
  for (const node of childrenOf(program)) {
    if (node.type !== 'ImportDeclaration' || node.source.value !== '@/i18n') continue;
    for (const part of node.specifiers)
      if (part.type === 'ImportSpecifier' && nameOf(part.imported) === 'tr') return part.local.name;
  }
}

/** Whether a function has something of its own by that name. */
function declares(node: Node, name: string): boolean {
  if (!('params' in node) || !('body' in node)) return false;
  const body = node.body as Node;
  const declarations = childrenOf(body).filter((each) => each.type === 'VariableDeclaration');
  return (
    (node.params as Node[]).some((param) => nameOf(param) === name) ||
    declarations.some(({ declarations }) => declarations.some(({ id }) => nameOf(id) === name))
  );
}

/**
 * The lines where a component draws a text of the imported `tr`: the compiler keeps the result, and so the old
 * language. What runs later, such as a handler, may use it.
 */
export function staleTexts(program: Node): number[] {
  const imported = importedName(program);
  if (!imported) return [];
  const lines: number[] = [];
  const visit = (node: Node, isDrawing: boolean, functionName: string) => {
    let draws = isDrawing;
    if (isFunction(node)) {
      if (declares(node, imported)) return;
      draws = /^([A-Z]|use[A-Z])/.test(('id' in node && nameOf(node.id as Node)) || functionName);
    }
    if (draws && node.type === 'MemberExpression' && nameOf(node.object) === imported)
      lines.push(node.loc?.start.line ?? 1);
    const name = node.type === 'VariableDeclarator' ? nameOf(node.id) : '';
    for (const child of childrenOf(node)) visit(child, draws, name);
  };
  visit(program, false, '');
  return lines;
}
