// The key-value store has no native module under Jest; its library ships an in-memory mock.
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

// Nor has the secure store, and its automatic mock stores nothing.
jest.mock('expo-secure-store', () => {
  const texts = new Map<string, string>();
  return {
    isAvailableAsync: async () => true,
    getItemAsync: async (key: string) => texts.get(key) ?? null,
    setItemAsync: async (key: string, text: string) => void texts.set(key, text),
    deleteItemAsync: async (key: string) => void texts.delete(key),
  };
});

// The web view is rendered as an empty element that keeps its props.
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));
