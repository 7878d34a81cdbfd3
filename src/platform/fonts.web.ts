import { type FontSource, loadAsync } from 'expo-font';

/** Nobody has to wait: a browser redraws the texts by itself when their faces arrive. */
export async function loadFonts(faces: Record<string, FontSource>): Promise<void> {
  loadAsync(faces).catch((error) => console.warn('The fonts did not load:', error));
}
