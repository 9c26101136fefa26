import { Component, type ErrorInfo, type PropsWithChildren, type ReactNode } from 'react';

type ErrorBoundaryProps = PropsWithChildren<{ fallback?: ReactNode }>;

/** Draws `fallback`, or nothing, in place of children that failed, for the rest of its life. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override componentDidCatch(error: Error, { componentStack }: ErrorInfo) {
    console.error('Uncaught error:', error, componentStack);
  }

  override render() {
    const { children, fallback = null } = this.props;
    return this.state.hasError ? fallback : children;
  }
}
