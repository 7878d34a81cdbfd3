import { Linking } from 'react-native';

/** Opens a web page outside the app. Rejects other schemes, since the address comes from the server. */
export async function openUrl(url: string): Promise<void> {
  if (!/^https?:\/\//i.test(url)) throw new Error('Not the address of a web page');
  await Linking.openURL(url);
}
