import { registerRootComponent } from 'expo';
import { Gallery } from './Gallery';

// An entry of its own, so that no app build holds any of this. `node scripts/gallery.mjs` serves it.
registerRootComponent(Gallery);
