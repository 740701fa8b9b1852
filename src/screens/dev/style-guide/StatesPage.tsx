/*
 * Shows what appears in place of content: empty states, a view for each kind of failed load, and
 * the fallback for a view that throws. Nothing is really loaded; the issues come straight from the
 * enum, and the last section fails on purpose while rendering.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorController, ErrorControllerIssue } from '@/core/errors';
import { illustrations } from '@/ui/assets/illustrations';
import { ApiErrorView } from '@/ui/states/ApiErrorView';
import { EmptyState } from '@/ui/states/EmptyState';
import { ErrorBoundary } from '@/ui/states/ErrorBoundary';
import { AppText } from '@/ui/text/AppText';
import { GuideSection } from './GuideSection';

/**
 * Taken from the enum, so a new issue gets its sample without a change here.
 */
const issues = Object.values(ErrorControllerIssue);

export const StatesPage = () => (
  <>
    <GuideSection title="Nothing to show">
      <EmptyState
        illustration={illustrations.noComments}
        message="No comments yet. Be the first to say something."
      />
      <EmptyState illustration={illustrations.endOfFeed} message="You've seen it all." />
    </GuideSection>
    <GuideSection title="Could not be loaded">
      {issues.map((issue) => (
        <FailedLoad key={issue} issue={issue} />
      ))}
    </GuideSection>
    <GuideSection title="Could not be drawn">
      <ErrorBoundary name="style guide">
        <Broken />
      </ErrorBoundary>
    </GuideSection>
  </>
);

/**
 * Prints the issue's value above its view, to tell similar ones apart.
 */
function FailedLoad({ issue }: { issue: ErrorControllerIssue }) {
  // Made once per mounted sample, so the samples share no controller and keep theirs across
  // renders.
  const [controller] = useState(() => new ErrorController());
  return (
    <View style={styles.state}>
      <AppText color="fgMuted">{issue}</AppText>
      <ApiErrorView controller={controller} issue={issue} shrink />
    </View>
  );
}

/**
 * Throws during render, which is where React error boundaries catch; an error thrown in a tap
 * handler would pass them by. It must stay inside the ErrorBoundary, or it would take down the
 * page around it.
 */
function Broken(): never {
  throw new Error('A view of the style guide that always fails');
}

const styles = StyleSheet.create({ state: { gap: 8 } });
