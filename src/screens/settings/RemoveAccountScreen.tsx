/*
 * Shows whether a removal of the account has been requested and lets the user request one.
 * AccountRemoval keeps the state in refs: load fetches an existing request, ask creates one, and
 * both store the answer in the same ref. Removal watches these refs and shows a spinner, the
 * warnings with a button, or the next steps. Failures of either call go to one error controller,
 * which LoadStateBuilder receives.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { PurgeRequest } from '@/models/purgeRequest';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { AppIcon } from '@/ui/icons/AppIcon';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const logger = new AppLogger('RemoveAccountScreen');

/** Asks the site to remove the account. It does so once that was confirmed by email. */
class AccountRemoval {
  /**
   * Stays false after a failed load, so the warnings and the button can't appear before it is
   * known whether a request exists.
   */
  readonly isLoaded = new Ref(false);
  readonly isRequesting = new Ref(false);
  /**
   * Null means that no request exists. Anything else switches the page from the warnings to the
   * next steps, whatever the request contains.
   */
  readonly request = new Ref<Ref<PurgeRequest> | null>(null);
  /**
   * Wrapped in a function because load is a field assigned further down and is still undefined
   * when this line runs.
   */
  readonly errors = new ErrorController(() => this.load());

  /**
   * Resets isLoaded first, so a repeated load shows the spinner again and not the previous result.
   */
  readonly load = async (): Promise<void> => {
    this.isLoaded.set(false);
    try {
      const { request } = await apiRequest('/web/dash/purge-requests');
      this.request.set(PurgeRequest.registerNullable(request));
      this.isLoaded.set(true);
    } catch (error) {
      this.fail('Error while fetching existing account removal data', error);
    }
  };

  /**
   * isRequesting drives the button's loading state and is reset in finally, so the button doesn't
   * keep loading after a failure. A failed call leaves request as it was, and the page isn't
   * switched to the next steps.
   */
  readonly ask = async (): Promise<void> => {
    this.isRequesting.set(true);
    try {
      const { request } = await apiRequest('/web/dash/purge-requests/new-request', { data: {} });
      this.request.set(PurgeRequest.registerNullable(request));
    } catch (error) {
      this.fail('Error while requesting account removal', error);
    } finally {
      this.isRequesting.set(false);
    }
  };

  /**
   * The error is logged here with its own message and then passed on as already reported, so that
   * the controller needn't report it a second time.
   */
  private fail(message: string, error: unknown): void {
    logger.severe(message, error);
    this.errors.setFromError(error, { alreadyReported: true });
  }
}

export function RemoveAccountScreen() {
  // The initializer function runs once per mount, so renders share one AccountRemoval and its
  // refs. Creating it directly in the body would lose the loaded state at each render.
  const [removal] = useState(() => new AccountRemoval());
  useEffect(() => void removal.load(), [removal]);
  return (
    <PageFrame title="Delete your account">
      <LoadStateBuilder
        asPage={false}
        controller={removal.errors}
        builder={() => <Removal removal={removal} />}
      />
    </PageFrame>
  );
}

/**
 * The texts double as React keys, so no two within a list may be the same. That holds for
 * nextSteps too.
 */
const warnings = [
  'For security purposes, we will ask you to confirm your account deletion via email.',
  "Deleting your account cannot be reversed. All of your account's content, including communities, games, and posts will be permanently removed.",
  "Are you sure you'd like to delete your Quorvel account?",
];

const nextSteps = [
  'We will reach out to you within the next 24-48 hours by email for you to confirm your account deletion.',
  "Once confirmed via email, your account will be marked for deletion. All of your account's content, including communities, games, and posts will be permanently removed from Quorvel.",
];

function Removal({ removal }: { removal: AccountRemoval }) {
  // Reads the three refs through .value in one callback, so a change to any of them renders the
  // page anew. A successful ask sets request before isRequesting is reset, so the button gives way
  // to the status line without becoming pressable in between.
  const { isLoaded, isRequesting, isRequested } = useReactive(() => ({
    isLoaded: removal.isLoaded.value,
    isRequesting: removal.isRequesting.value,
    isRequested: removal.request.value !== null,
  }));
  if (!isLoaded) return <LoadingView />;
  return (
    <ScrollView contentContainerStyle={styles.column}>
      <IllustrationImage illustration={illustrations.extremeSadness} />
      <View style={styles.texts}>
        {(isRequested ? nextSteps : warnings).map((text) => (
          <AppText key={text} variant="bodyLarge" align="center">
            {text}
          </AppText>
        ))}
      </View>
      {isRequested ? (
        <View style={styles.status}>
          <AppIcon name="message" size={16} color="fgMuted" />
          <AppText size={12} weight={700} color="fgMuted">
            Waiting for confirmation through email
          </AppText>
        </View>
      ) : (
        <AppButton
          label="Delete my account"
          variant="solid"
          primary
          color={DANGER}
          textColor="#ffffff"
          block
          loading={isRequesting}
          onPress={() => void removal.ask()}
          style={styles.button}
        />
      )}
      <BottomRoom />
    </ScrollView>
  );
}

const DANGER = '#f11a5c';

const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 40,
    padding: space.xl,
  },
  texts: { gap: space.lg },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  button: { alignSelf: 'stretch' },
});
