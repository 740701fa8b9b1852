/*
 * Draws an error in the place of content: a picture, one or two lines of text and, for some
 * issues, a retry button. The text follows the issue and whether the device is online, and the
 * button follows the controller's retry and cooldown, so both change without new props. A lost
 * connection is also retried without a press once the device is back online. The layout flags
 * choose between a page frame, a scroll view and a plain box.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { type ErrorController, ErrorControllerIssue, errorText } from '@/core/errors';
import { ConnectivityService } from '@/services/device/ConnectivityService';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { useHiddenSheetEnd } from '@/ui/dialogs/sheetScroll';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { IllustrationImage } from './EmptyState';
import { useWhenBackOnline } from './useWhenBackOnline';

export interface ErrorViewLayout {
  /** With a page's frame around it. */
  asPage?: boolean;
  scrollable?: boolean;
  /** As high as its content, and no higher. */
  shrink?: boolean;
}

interface ApiErrorViewProps extends ErrorViewLayout {
  controller: ErrorController;
  issue: ErrorControllerIssue;
}

const CONNECTION_ADVICE = 'Check your connection and try again.';

/** The advice to users when no answer came. */
export const connectionAdvice = (online: boolean) =>
  online ? CONNECTION_ADVICE : `You appear to be offline. ${CONNECTION_ADVICE}`;

/**
 * Only the connection issue gets a second line, and it borrows the text of the general issue for
 * its first.
 */
function errorLines(issue: ErrorControllerIssue, online: boolean): string[] {
  if (issue !== ErrorControllerIssue.generalConnection) return [errorText(issue)];
  return [errorText(ErrorControllerIssue.general), connectionAdvice(online)];
}

/** The view in place of content that could not be loaded, with a retry where that can help. */
export function ApiErrorView({
  controller,
  issue,
  asPage = false,
  scrollable = false,
  shrink = false,
}: ApiErrorViewProps) {
  // While a retry runs or cools down, the button is disabled and invisible but keeps its room, so
  // the lines above it do not jump.
  const view = useReactive(() => ({
    lines: errorLines(issue, ConnectivityService.instance.online.value),
    isWaiting: controller.retrying.value || controller.throttler.isCoolingDown,
  }));
  useWhenBackOnline(() => {
    // The hook calls the callback of the latest draw, so the issue tested here is the current one,
    // not that of the first draw.
    if (issue === ErrorControllerIssue.generalConnection) void controller.retryNow();
  });
  const canRetry =
    issue === ErrorControllerIssue.general || issue === ErrorControllerIssue.generalConnection;
  const content = (
    <>
      <IllustrationImage illustration={illustrations.error} />
      <View role="alert" style={styles.lines}>
        {view.lines.map((line) => (
          <AppText key={line} size={18} align="center">
            {line}
          </AppText>
        ))}
      </View>
      {canRetry && (
        <View style={[styles.retry, view.isWaiting && styles.hidden]}>
          <AppButton
            label="Retry"
            variant="outline"
            disabled={view.isWaiting}
            onPress={() => void controller.retry()}
          />
        </View>
      )}
    </>
  );
  // In the middle of what is seen of a sheet.
  const paddingBottom = useHiddenSheetEnd() + space.md;
  // Unless it shrinks, the box grows to the room there is and centres its content. The bottom
  // padding then replaces the one from the column style, which is why space.md is added to it
  // again.
  const box = [styles.column, !shrink && [styles.fill, { paddingBottom }]];
  const body = scrollable ? (
    <ScrollView style={shrink && styles.shrunk} contentContainerStyle={box}>
      {content}
    </ScrollView>
  ) : (
    <View style={box}>{content}</View>
  );
  return asPage ? <PageFrame>{body}</PageFrame> : body;
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', padding: space.md },
  fill: { flexGrow: 1, justifyContent: 'center' },
  shrunk: { flexGrow: 0 },
  lines: { gap: space.sm, maxWidth: 350 },
  retry: { marginTop: space.md },
  hidden: { opacity: 0 },
});
