// Jest runs no `import()`; phones get these files by `require` too, out of one bundle.
module.exports = ({ template }) => {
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
};
