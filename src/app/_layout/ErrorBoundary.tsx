/*
 * Catches errors from rendering its children: `hasError` switches the output to the fallback,
 * `componentDidCatch` passes the error on, and a retry clears the flag.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { ErrorPage } from './ErrorPage';
import { isLoadingFailure } from './loadingFailure';

interface ErrorBoundaryProps {
  children: ReactNode;
  /** Replaces the error page. */
  fallback?: ReactNode;
  onCrash?: (error: Error, info: ErrorInfo) => void;
}

/** Shows an error page when rendering fails, and mounts the children again on "返回". */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError = () => ({ hasError: true });

  override componentDidCatch(error: Error, info: ErrorInfo) {
    // A loading failure shows the error page too, but goes to the console without calling
    // `onCrash`.
    if (isLoadingFailure(error)) console.warn('Chunk加载错误，暂时不记录:', error.message);
    else this.props.onCrash?.(error, info);
  }

  /**
   * An arrow property, so that `this` survives being handed over as `onRetry`.
   */
  private handleRetry = () => this.setState({ hasError: false });

  override render() {
    const { children, fallback } = this.props;
    if (!this.state.hasError) return children;
    return fallback ?? <ErrorPage onRetry={this.handleRetry} />;
  }
}
