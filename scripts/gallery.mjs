// `node scripts/gallery.mjs`: every shared widget in all its states, in both themes.
import { exportGallery } from './lib/gallery.mjs';
import { stopAllOnExit } from './lib/process.mjs';
import { serveFolder } from './lib/staticServer.mjs';

stopAllOnExit();
await exportGallery('dist/gallery');
const { url } = await serveFolder('dist/gallery', { port: Number(process.env.PORT ?? 8082) });
console.log(`Gallery    ${url}`);
