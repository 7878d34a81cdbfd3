import { setStringAsync } from 'expo-clipboard';

/** Rejects when copying failed, so that no success is shown. */
export async function copy(text: string): Promise<void> {
  if (!(await setStringAsync(text))) throw new Error('The clipboard refused the text');
}
