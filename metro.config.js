const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');
const { framePagesVersion } = require('./scripts/framePages');

const config = getDefaultConfig(__dirname);

// Metro's cache must depend on what is compiled into the bundle: build settings and the pages for frames. Otherwise a
// build could contain those of an earlier one.
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify(require('./app.config.js')))
  .update(framePagesVersion())
  .digest('hex');

// `inlineRequires`: a module runs when it is first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } });

module.exports = config;
