import { Asset } from 'expo-asset';
import type { FontSource } from 'expo-font';

/**
 * Resolves at once: a browser loads a font when a text first needs it, and then redraws the text. `expo-font` would
 * load and measure all fonts before the first page is usable.
 */
export async function loadFonts(faces: Record<string, FontSource>): Promise<void> {
  for (const [family, source] of Object.entries(faces)) {
    document.fonts.add(new FontFace(family, `url("${Asset.fromModule(source as number).uri}")`));
  }
}
