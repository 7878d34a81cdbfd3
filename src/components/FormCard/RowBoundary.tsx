import { Component, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { reportFailure } from '@/services/observability/errorTracking';

/** Replaces a row that fails to render, and reports the error. The other rows stay as they are. */
export class RowBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch = reportFailure;

  override render() {
    return this.state.hasFailed ? <Text style={styles.text}>渲染错误</Text> : this.props.children;
  }
}

const styles = StyleSheet.create({ text: { color: 'red' } });
