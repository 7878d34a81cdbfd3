const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');
const { withEarlyCode } = require('./scripts/earlyCode/serializer');

const config = getDefaultConfig(__dirname);

// The build settings are compiled into the bundle. Without this, a build could get those of the client built before it.
config.cacheVersion = createHash('sha256')
  .update(JSON.stringify(require('./app.config.js')))
  .digest('hex');

// A module runs when something of it is first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({ transform: { inlineRequires: true } });

config.serializer.customSerializer = withEarlyCode(config.serializer.customSerializer);

module.exports = config;
