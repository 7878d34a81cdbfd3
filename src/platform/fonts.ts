import { type FontSource, loadAsync } from 'expo-font';

/** Await it before the first text: React Native doesn't redraw a text when its font arrives later. */
export const loadFonts = (faces: Record<string, FontSource>): Promise<void> => loadAsync(faces);
