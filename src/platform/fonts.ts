import { type FontSource, loadAsync } from 'expo-font';

/** Resolves when the faces are there: a text that is drawn before keeps the wrong one. */
export const loadFonts = (faces: Record<string, FontSource>): Promise<void> => loadAsync(faces);
