const { framePagesVersion, inlineFramePages } = require('./scripts/framePages');

module.exports = (api) => {
  const isTest = api.env('test');
  // Jest's cache of compiled modules depends on the plugins' options.
  const plugins = [[inlineFramePages, { version: framePagesVersion() }], ...(isTest ? [importAsRequire] : [])];
  return { presets: ['babel-preset-expo'], plugins };
};

/** Jest runs modules as CommonJS, which has no `import()`: replaces it by an asynchronous `require`. */
const importAsRequire = ({ template }) => {
  const later = template.expression('Promise.resolve().then(() => require(MODULE))');
  return {
    visitor: {
      CallExpression(path) {
        if (path.node.callee.type === 'Import') path.replaceWith(later({ MODULE: path.node.arguments[0] }));
      },
    },
  };
};
