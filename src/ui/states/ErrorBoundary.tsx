import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppLogger } from '@/core/logger';
import { AppButton } from '@/ui/button/AppButton';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const logger = new AppLogger('ErrorBoundary');

interface ErrorBoundaryProps {
  /** The name of the guarded part, for the log: "page settings", "row of a feed". */
  name: string;
  /** The content that is shown. When it changes, the boundary tries to draw again. */
  of?: unknown;
  /** Drawn instead after an error; by default one line with a retry. */
  fallback?: (retry: () => void) => ReactNode;
  children: ReactNode;
}

interface ErrorBoundaryState {
  failed: boolean;
  of: unknown;
}

/** Keeps a view that fails to draw from taking the rest of the screen with it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { failed: false, of: this.props.of };

  static getDerivedStateFromProps({ of }: ErrorBoundaryProps, state: ErrorBoundaryState) {
    return of === state.of ? null : { failed: false, of };
  }

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown): void {
    logger.severe('A view failed to draw', error, { view: this.props.name });
  }

  private readonly retry = () => this.setState({ failed: false });

  override render(): ReactNode {
    if (!this.state.failed) return this.props.children;
    return this.props.fallback?.(this.retry) ?? <FailedLine onRetry={this.retry} />;
  }
}

export const FailedLine = ({ onRetry }: { onRetry: () => void }) => (
  <View style={styles.line}>
    <AppText color="fgMuted" style={styles.text}>
      Something went wrong.
    </AppText>
    <AppButton label="Retry" variant="outline" onPress={onRetry} />
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md, padding: space.md },
  text: { flex: 1 },
});
