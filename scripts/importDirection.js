import path from 'node:path';

/** From the bottom up. A file may import from its own layer and from those below it. */
const layers = [['wiring'], ['device'], ['common', 'testing'], ['offline'], ['domain']];
/** Every other folder holds screens: an area, which sees the layers and itself. */
const screens = layers.length;
/** The state table, the files at the top of src/ and the random days use the whole app, and may name screens. */
const app = screens + 1;
const above = ['wiring/states', 'startUp/randomDay'];

function placeOf(file) {
  const [top, second] = file.split('/');
  if (!second || above.includes(`${top}/${second}`)) return { name: 'the app', rank: app };
  const rank = layers.findIndex((names) => names.includes(top));
  if (rank >= 0) return { name: top, rank };
  return { name: top === 'Member' ? `Member/${second}` : top, rank: screens };
}

function isAllowed(from, to) {
  return from.rank === screens && to.rank === screens ? from.name === to.name : to.rank <= from.rank;
}

/** The imported file's path below src/; nothing for a package. */
function targetOf(file, source) {
  if (source.startsWith('@/')) return source.slice(2);
  return source.startsWith('.') ? path.posix.join(path.posix.dirname(file), source) : undefined;
}

const advice =
  'Move what both need down a layer, turn the import round with an event or a token, or reach the screen by its state name.';

/** Holds `wiring, device < common < offline < domain < screens`: for tests, types and `import()` too. */
export default {
  meta: {
    type: 'problem',
    schema: [],
    messages: { direction: '{{from}} may not import from {{to}}. ' + advice },
  },
  create(context) {
    const file = path.relative(path.join(context.cwd, 'src'), context.filename).split(path.sep).join('/');
    const from = placeOf(file);

    function check(node, source) {
      const target = typeof source === 'string' && targetOf(file, source);
      if (!target) return;
      const to = placeOf(target);
      if (isAllowed(from, to)) return;
      context.report({ node, messageId: 'direction', data: { from: from.name, to: to.name } });
    }
    const checkSource = (node) => check(node, node.source?.value);
    return {
      ImportDeclaration: checkSource,
      ImportExpression: checkSource,
      ExportNamedDeclaration: checkSource,
      ExportAllDeclaration: checkSource,
      TSImportType: checkSource,
    };
  },
};
