import { readFileSync } from 'node:fs';
import { parseAst, type Plugin } from 'vite';

/** Files that hold the whole framework, of which a page uses a part. */
const FRAMEWORK = /[\\/]@angular[\\/](core|common|platform-browser)[\\/]fesm2022[\\/][^?]+\.mjs$/;
const PART = '?part=';

/** What most elements use of it. The entry exports that, and so keeps it; all else comes with those who need it. */
const COMMON = [
  'DestroyRef ElementRef Injector afterNextRender booleanAttribute computed effect inject input linkedSignal output',
  'signal untracked viewChild ɵɵadvance ɵɵattribute ɵɵclassMap ɵɵclassProp ɵɵconditional ɵɵconditionalCreate',
  'ɵɵdeclareLet ɵɵdefineComponent ɵɵdefineDirective ɵɵdefineInjectable ɵɵdefinePipe ɵɵdomElement ɵɵdomElementEnd',
  'ɵɵdomElementStart ɵɵdomListener ɵɵdomProperty ɵɵelement ɵɵelementEnd ɵɵelementStart ɵɵgetCurrentView ɵɵlistener',
  'ɵɵnextContext ɵɵpipe ɵɵpipeBind1 ɵɵproperty ɵɵpureFunction0 ɵɵqueryAdvance ɵɵreadContextLet ɵɵreference ɵɵrepeater',
  'ɵɵrepeaterCreate ɵɵrepeaterTrackByIdentity ɵɵrepeaterTrackByIndex ɵɵresetView ɵɵrestoreView ɵɵsanitizeUrl ɵɵstoreLet',
  'ɵɵtext ɵɵtextInterpolate ɵɵtextInterpolate1 ɵɵtextInterpolate2 ɵɵviewQuerySignal',
].flatMap((line) => line.split(' '));

interface Node {
  readonly type: string;
  readonly start: number;
  readonly end: number;
  readonly name: string;
  readonly [member: string]: unknown;
}

const isNode = (value: unknown): value is Node => typeof (value as Node | null)?.type === 'string';
const childrenOf = (node: Node): Node[] => Object.values(node).flatMap((value) => [value].flat().filter(isNode));

/** All names in a piece of code, keys and members aside. */
function namesIn(node: Node): string[] {
  if (node.type === 'Identifier') return [node.name];
  const label = node['property'] ?? node['key'];
  return childrenOf(node)
    .filter((child) => child !== label || node['computed'] === true)
    .flatMap(namesIn);
}

/** Names that are given another value, which only the module that declares them may do. */
const writtenIn = (node: Node): string[] => [
  ...(node.type === 'AssignmentExpression' ? namesIn(node['left'] as Node) : []),
  ...(node.type === 'UpdateExpression' ? namesIn(node['argument'] as Node) : []),
  ...childrenOf(node).flatMap(writtenIn),
];

function declaredBy(statement: Node): string[] {
  if (statement.type !== 'VariableDeclaration') return isNode(statement['id']) ? [statement['id'].name] : [];
  return (statement['declarations'] as Node[]).flatMap(({ id }) => namesIn(id as Node));
}

/** Puts together what needs each other, in a circle: such modules could not tell which of them comes first. */
function circlesOf(needs: readonly (readonly number[])[]): number[][] {
  const neededBy: number[][] = needs.map(() => []);
  needs.forEach((needed, one) => needed.forEach((other) => neededBy[other]!.push(one)));
  /** Everything within reach, each after what it leads to. */
  const walk = (start: number, next: readonly (readonly number[])[], seen: Set<number>, found: number[]): number[] => {
    if (seen.has(start)) return found;
    seen.add(start);
    for (const other of next[start]!) walk(other, next, seen, found);
    found.push(start);
    return found;
  };
  const order: number[] = [];
  const seen = new Set<number>();
  needs.forEach((_, one) => walk(one, needs, seen, order));
  const taken = new Set<number>();
  return order
    .reverse()
    .map((one) => walk(one, neededBy, taken, []))
    .filter((circle) => circle.length);
}

interface Division {
  readonly index: string;
  readonly parts: readonly string[];
}

/** Makes a module of each declaration in a file, and one that exports what the file did. */
function divide(file: string): Division {
  const code = readFileSync(file, 'utf8');
  const body = parseAst(code).body as unknown as Node[];
  const text = ({ start, end }: Node) => code.slice(start, end);
  const isImport = ({ type }: Node) => type === 'ImportDeclaration';
  const isExport = ({ type }: Node) => type.startsWith('Export');
  const statements = body.filter((one) => !isImport(one) && !isExport(one));

  const imports = new Map<string, string>();
  for (const { source, specifiers } of body.filter(isImport)) {
    for (const one of specifiers as Node[]) {
      const what = one.type === 'ImportSpecifier' ? `{ ${text(one)} }` : text(one);
      imports.set((one['local'] as Node).name, `import ${what} from ${text(source as Node)};`);
    }
  }

  const owners = new Map(statements.flatMap((one, place) => declaredBy(one).map((name) => [name, place] as const)));
  const names = statements.map((one) => [...new Set(namesIn(one))]);
  const needs = names.map((some) => some.flatMap((name) => owners.get(name) ?? []));
  statements.forEach((one, place) => {
    for (const name of writtenIn(one)) if (owners.has(name)) needs[owners.get(name)!]!.push(place);
  });
  const circles = circlesOf(needs).map((circle) => circle.sort((a, b) => a - b));
  const partOf = new Map(circles.flatMap((circle, part) => circle.map((place) => [place, part] as const)));

  /** The line by which a part gets a name that it does not declare. */
  const importOf = (name: string, own?: number): string => {
    const part = partOf.get(owners.get(name) ?? -1);
    if (part === undefined) return imports.get(name) ?? '';
    return part === own ? '' : `import { ${name} } from ${JSON.stringify(file + PART + part)};`;
  };
  const parts = circles.map((circle, part) =>
    [
      ...new Set(circle.flatMap((place) => names[place]!.map((name) => importOf(name, part)))),
      ...circle.map((place) => text(statements[place]!)),
      `export { ${circle.flatMap((place) => declaredBy(statements[place]!)).join(', ')} };`,
    ].join('\n'),
  );
  const index = body.filter(isExport).map((one) => {
    if (one['source']) return text(one);
    const locals = (one['specifiers'] as Node[]).map(({ local }) => (local as Node).name);
    return [...new Set(locals.map((name) => importOf(name))), text(one)].join('\n');
  });
  return { index: index.join('\n'), parts };
}

/**
 * The framework comes in one file, and with it every page would load whatever any element uses of it. In parts, each
 * chunk takes what it needs.
 */
export const splitFramework = (): Plugin => {
  const divided = new Map<string, Division>();
  return {
    name: 'split-framework',
    enforce: 'pre',
    apply: 'build',
    resolveId(source, importer = '') {
      if (source.includes(PART)) return { id: source, moduleSideEffects: false };
      return importer.includes(PART) ? this.resolve(source, importer.split(PART)[0], { skipSelf: true }) : undefined;
    },
    load(id) {
      const [file, part] = id.split(PART) as [string, string?];
      if (!FRAMEWORK.test(file)) return undefined;
      if (!divided.has(file)) divided.set(file, divide(file));
      const { index, parts } = divided.get(file)!;
      return { code: part === undefined ? index : parts[Number(part)]!, moduleSideEffects: false };
    },
    transform: {
      // The compiler of components writes the code anew.
      order: 'post',
      handler(code, id) {
        if (!this.getModuleInfo(id)?.isEntry) return undefined;
        const imported = COMMON.map((name, place) => `${name} as common${place}`).join(', ');
        const kept = COMMON.map((_, place) => `common${place}`).join(', ');
        return {
          code: `${code}\nimport { ${imported} } from '@angular/core';\nexport const commonFeatures = [${kept}];`,
          map: null,
        };
      },
    },
  };
};
