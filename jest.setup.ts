// The phone's key-value store has no native half under Jest; the library ships this in-memory one.
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

// The secure store neither, and its automatic stand-in forgets everything it is given.
jest.mock('expo-secure-store', () => {
  const texts = new Map<string, string>();
  return {
    isAvailableAsync: async () => true,
    getItemAsync: async (key: string) => texts.get(key) ?? null,
    setItemAsync: async (key: string, text: string) => void texts.set(key, text),
    deleteItemAsync: async (key: string) => void texts.delete(key),
  };
});

// Nor has the web view: it is drawn as an empty element that keeps its properties.
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));
