module.exports = function babelConfig(api) {
  api.cache(true);
  return {
    presets: ['babel-preset-expo'],
    env: { test: { plugins: [requireOnFirstUse] } },
  };
};

/** Jest runs CommonJS, which has no `import()`: there it becomes a `require` in a later turn. */
function requireOnFirstUse({ template }) {
  const load = template.expression('Promise.resolve().then(() => require(MODULE))');
  return {
    visitor: {
      CallExpression(path) {
        if (path.get('callee').isImport()) {
          path.replaceWith(load({ MODULE: path.node.arguments[0] }));
        }
      },
    },
  };
}
