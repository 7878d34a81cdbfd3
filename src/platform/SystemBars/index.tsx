import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { useEffect } from 'react';

export interface SystemBarsProps {
  theme: 'light' | 'dark';
  /** Visible behind the app while the keyboard moves or the phone rotates. */
  windowColor: string;
}

/** The colours of status bar, navigation bar and the window behind the app. */
export function SystemBars({ theme, windowColor }: SystemBarsProps) {
  const signs = theme === 'light' ? 'dark' : 'light';
  useEffect(() => {
    setBackgroundColorAsync(windowColor).catch((error) => console.warn('The window kept its colour:', error));
  }, [windowColor]);
  return (
    <>
      <StatusBar style={signs} />
      <NavigationBar style={signs} />
    </>
  );
}
