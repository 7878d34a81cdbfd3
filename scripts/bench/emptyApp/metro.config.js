const { join } = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

/** The packages are in the project's node_modules, outside this folder. */
const config = getDefaultConfig(__dirname);
config.watchFolders = [join(__dirname, '../../..')];
module.exports = config;
