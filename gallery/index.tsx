import { registerRootComponent } from 'expo';
import { Gallery } from './Gallery';

// A separate entry point, so that the gallery is in no build of the app. Start it with `node scripts/gallery.mjs`.
registerRootComponent(Gallery);
