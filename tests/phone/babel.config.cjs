// Translates files as Metro does for phones, where one bundle holds the whole app.

/** Metro runs these at once, any other module when something of it is used (metro.config.js). */
const runAtOnce = ['expo', 'react', 'react/jsx-runtime', 'react/jsx-dev-runtime', 'react-native'];
const lazyImports = (name) => !runAtOnce.includes(name);

/** Jest runs no `import()`; phones get these files by `require` too. */
function importByRequire({ template }) {
  const load = template.expression('Promise.resolve().then(() => require(SOURCE))');
  return {
    visitor: {
      ImportExpression: (path) => path.replaceWith(load({ SOURCE: path.node.source })),
      CallExpression(path) {
        const [source] = path.node.arguments;
        if (path.node.callee.type === 'Import') path.replaceWith(load({ SOURCE: source }));
      },
    },
  };
}

module.exports = {
  presets: ['babel-preset-expo'],
  plugins: [importByRequire],
  overrides: [
    {
      test: ['../../src', '../../node_modules'],
      presets: [['babel-preset-expo', { lazyImports }]],
    },
  ],
};
