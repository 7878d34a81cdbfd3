/**
 * Loaded before the scripts of `npm start` and `npm test`: ends with a clear message under a Node that is too old. Such a
 * Node may not even parse those scripts, so this file needs only what the oldest ones know.
 */
const needed = require('../package.json').engines.node.replace('>=', '');

if (process.versions.node.localeCompare(needed, 'en', { numeric: true }) < 0) {
  console.error(`\nThis needs Node ${needed} or newer, and here is ${process.versions.node}.\n`);
  process.exit(1);
}
