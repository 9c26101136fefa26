import { Component, type ErrorInfo, type PropsWithChildren, type ReactNode } from 'react';

type ErrorBoundaryProps = PropsWithChildren<{
  fallback?: ReactNode;
  /** When this changes, children that have failed are rendered again. */
  resetKey?: unknown;
}>;

interface ErrorBoundaryState {
  failure?: 'new' | 'known';
  resetKey: unknown;
}

/** Renders `fallback`, or nothing, in place of children that have failed. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { resetKey: this.props.resetKey };

  static getDerivedStateFromError(): Partial<ErrorBoundaryState> {
    return { failure: 'new' };
  }

  static getDerivedStateFromProps(
    { resetKey }: ErrorBoundaryProps,
    state: ErrorBoundaryState,
  ): ErrorBoundaryState | null {
    // A new failure belongs to the current children, even if `resetKey` changed in the same update.
    if (state.failure === 'new') {
      return { failure: 'known', resetKey };
    }
    return state.resetKey === resetKey ? null : { failure: undefined, resetKey };
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo) {
    console.error('Uncaught error:', error, componentStack);
  }

  override render() {
    const { children, fallback = null } = this.props;
    return this.state.failure ? fallback : children;
  }
}
