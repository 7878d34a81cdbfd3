const { createHash } = require('node:crypto');
const { join } = require('node:path');
const earlyModules = require('./modules.json');

const projectRoot = join(__dirname, '../..');
const SCRIPTS = 2; // a browser compiles them side by side

/**
 * Wraps Metro's serializer for the web build. A browser compiles a function when it is first called, and the first page
 * calls thousands. So the modules that do most of this work (modules.json) come in scripts of their own, which ask for
 * all of their functions while the page still loads. Chromium follows, other browsers see a comment.
 */
exports.withEarlyCode = (serialize) => {
  const serializeEarlyCode = async (entryPoint, preModules, graph, options) => {
    const output = await serialize(entryPoint, preModules, graph, options);
    const isWebExport = graph.transformOptions.platform === 'web' && options.serializerOptions?.splitChunks;
    const hasSourceMaps = output.artifacts?.some(({ type }) => type === 'map'); // they know the scripts as they were
    if (!isWebExport || hasSourceMaps) return output;

    const earlyIds = new Set(earlyModules.map((path) => options.createModuleId(join(projectRoot, path))));
    const artifacts = output.artifacts.flatMap((artifact) =>
      isEntry(artifact) ? separateEarlyCode(artifact, earlyIds) : artifact,
    );
    return { ...output, artifacts };
  };
  return Object.assign(serializeEarlyCode, serialize);
};

/** The one script that runs a module; the others only define theirs. */
const isEntry = ({ type, metadata, source }) => type === 'js' && !metadata.isAsync && /^__r\(/m.test(source);

function separateEarlyCode(entry, earlyIds) {
  const modules = entry.source.split(/\n(?=__[dr]\()/);
  const early = modules.filter((module) => earlyIds.has(moduleId(module)));
  const scriptSize = early.join('').length / SCRIPTS;
  const scripts = Array.from({ length: SCRIPTS }, () => ['//# allFunctionsCalledOnLoad']);
  let size = 0;
  for (const module of early) {
    scripts[Math.floor(size / scriptSize)].push(module);
    size += module.length;
  }
  const rest = modules.filter((module) => !early.includes(module));
  const [entryScript, ...earlyScripts] = [rest, ...scripts].map((lines) => withSource(entry, lines.join('\n')));
  const requires = [...entry.metadata.requires, ...earlyScripts.map(({ filename }) => filename)];
  return [...earlyScripts, { ...entryScript, metadata: { ...entry.metadata, requires } }];
}

/** Browsers keep a script for long, so another content needs another name. */
const withSource = (artifact, source) => {
  const digest = createHash('md5').update(source).digest('hex');
  return { ...artifact, source, filename: artifact.filename.replace(/[^-]*\.js$/, `${digest}.js`) };
};

/** A module reads `__d(function…,id,[ids of its dependencies]);` */
const moduleId = (module) => Number([...module.matchAll(/\},(\d+),[[{]/g)].at(-1)?.[1]);
