import { Component, type ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { reportFailure } from '@/services/observability/errorTracking';

interface Props {
  children: ReactNode;
}

interface State {
  hasFailed: boolean;
}

/**
 * Replaces a row that fails to render, until it gets new data, and reports the error. The other rows stay as they are.
 */
export class RowBoundary extends Component<Props, State> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch = reportFailure;

  override componentDidUpdate(before: Props, { hasFailed }: State) {
    if (hasFailed && before.children !== this.props.children) this.setState({ hasFailed: false });
  }

  override render() {
    return this.state.hasFailed ? <Text style={styles.text}>渲染错误</Text> : this.props.children;
  }
}

const styles = StyleSheet.create({ text: { color: 'red' } });
