import path from 'node:path';

/**
 * Which part of src/ may import which. A screen area is a folder below Member/, or Authenticate, Review
 * and Registration as a whole; it sees the shared layers and itself.
 */
const layers = {
  wiring: ['wiring'],
  device: ['device', 'wiring'],
  common: ['common', 'offline', 'device', 'wiring'],
  offline: ['common', 'offline', 'device', 'wiring'],
  testing: ['testing', 'common', 'offline', 'device', 'wiring'],
};
const shared = ['common', 'offline', 'device', 'wiring'];

const advice =
  'Move what both need into common/ (services, widgets, dialogs), or reach the other screen by its state name.';

function areaOf(file) {
  const [top, second] = file.split('/');
  if (top === 'wiring' && second === 'states') return 'states';
  return top === 'Member' ? `Member/${second}` : top;
}

function isAllowed(from, to) {
  if (from === to || from === 'states' || !from.includes('/')) {
    const allowed = layers[from];
    return from === to || from === 'states' || (allowed ? allowed.includes(to) : shared.includes(to));
  }
  return shared.includes(to);
}

export default {
  meta: {
    type: 'problem',
    schema: [],
    messages: { direction: '{{from}} may not import from {{to}}. ' + advice },
  },
  create(context) {
    const src = path.join(context.cwd, 'src') + path.sep;
    const file = context.filename.startsWith(src) ? context.filename.slice(src.length) : undefined;
    // main.ts and its like at the top of src/ put the app together and may name everything.
    if (!file || !file.includes('/') || file.endsWith('.test.ts')) return {};
    const from = areaOf(file);

    function check(node) {
      const source = node.source?.value;
      if (typeof source !== 'string') return;
      const target = source.startsWith('@/')
        ? source.slice(2)
        : source.startsWith('.')
          ? path.posix.join(path.posix.dirname(file), source)
          : undefined;
      if (!target) return;
      const to = areaOf(target);
      if (!isAllowed(from, to)) context.report({ node, messageId: 'direction', data: { from, to } });
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    };
  },
};
