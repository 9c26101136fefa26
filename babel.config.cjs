module.exports = function babelConfig(api) {
  api.cache(true);
  return {
    presets: ['babel-preset-expo'],
    env: { test: { plugins: [requireOnFirstUse] } },
  };
};

/**
 * Jest runs the code as CommonJS, where `import()` doesn't work. This turns it into an asynchronous
 * `require`.
 */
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
