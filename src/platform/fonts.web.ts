import { Asset } from 'expo-asset';
import type { FontSource } from 'expo-font';

/**
 * Nobody has to wait: a browser loads a face when a text first needs it and redraws the text by itself. `expo-font`
 * would load and measure all of them before the first page is usable.
 */
export async function loadFonts(faces: Record<string, FontSource>): Promise<void> {
  for (const [family, source] of Object.entries(faces)) {
    document.fonts.add(new FontFace(family, `url("${Asset.fromModule(source as number).uri}")`));
  }
}
