const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');
const { framePagesVersion } = require('./scripts/framePages');

const config = getDefaultConfig(__dirname);

// Build settings and the pages for frames are compiled into the bundle. Without this, a build could get those of an earlier one.
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify(require('./app.config.js')))
  .update(framePagesVersion())
  .digest('hex');

// A module runs when something of it is first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } });

module.exports = config;
