import { setStringAsync } from 'expo-clipboard';

/** Rejects when the text didn't reach the clipboard, so that nobody is told it was copied. */
export async function copy(text: string): Promise<void> {
  if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text');
}
