/*
 * Shows a user in time-out why they are there, how long it lasts and what they have to remove, or,
 * once it's over, a button that finishes the sign-in. The account service's time-out ref is the
 * one source: the screen reads it, picks one of the two views and hands the time-out down.
 * Removing content goes through the account service too, and the view follows whatever the ref
 * then holds.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { showErrorGrowl } from '@/core/errors';
import type { UserTimeout } from '@/models';
import { AccountService, clearTimeoutResource } from '@/services/account/AccountService';
import { finishSignIn } from '@/services/account/afterAuth';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { BottomRoom } from '@/ui/layout/BottomRoom';
import { PageFrame } from '@/ui/layout/PageFrame';
import { openExternalLink } from '@/ui/links/openExternalLink';
import { openGuidelinesPage } from '@/ui/links/openGuidelinesPage';
import { supportEmail } from '@/ui/links/supportEmail';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import { usePeriodicRedraw } from '@/ui/time/liveTime';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';

/**
 * Milliseconds between two redraws of the screen.
 */
const CHECK_MS = 750;

export function TimeoutScreen() {
  // A missing ref and a ref without a value both end up as null, and null is shown as a time-out
  // that is over.
  const timeout = useReactive(() => AccountService.instance.timeoutRef.value?.value ?? null);
  // isOver and hasExpired are plain reads during a render, so the passing of time alone wouldn't
  // redraw anything. This redraw asks them again, and the view changes within about 750 ms of the
  // time-out's end without any change to the ref.
  usePeriodicRedraw(CHECK_MS);
  return (
    <PageFrame bar={null}>
      <ScrollView contentContainerStyle={styles.column}>
        <IllustrationImage illustration={illustrations.timeOut} />
        {timeout && !timeout.isOver ? <TimedOut timeout={timeout} /> : <TimeoutIsOver />}
        <BottomRoom />
      </ScrollView>
    </PageFrame>
  );
}

const TimeoutIsOver = () => (
  <>
    <AppText variant="titleMedium" align="center" role="status">
      You're no longer in time-out, yay!
    </AppText>
    <AppButton
      label="Go to Quorvel"
      capitalize={false}
      variant="solid"
      primary
      onPress={finishSignIn}
    />
  </>
);

/**
 * Drawn only while the time-out isn't over, which is not the same as not expired: when hasExpired
 * is true but isOver is still false, the countdown goes while the reason and the content to remove
 * stay.
 */
function TimedOut({ timeout }: { timeout: UserTimeout }) {
  // Joins the parts that exist: "Spam" and "Too many links" become two texts with a line of dashes
  // between them, one part stands alone without dashes, and with neither the text is empty and the
  // whole section is left out.
  const reason = [timeout.reasonTemplate, timeout.reason].filter(Boolean).join('\n---\n');
  return (
    <>
      <AppText variant="titleMedium" align="center">
        You've been put in time-out.
      </AppText>
      {!timeout.hasExpired && (
        <View>
          <AppText align="center">You will be allowed back on Quorvel in:</AppText>
          <RelativeTimeText
            date={timeout.expiresOn}
            countdown
            refreshPeriod={1000}
            variant="headlineSmall"
            align="center"
          />
        </View>
      )}
      <Divider />
      {reason !== '' && (
        <Section title="Reason">
          <AppText>{reason}</AppText>
        </Section>
      )}
      <AppText>
        Please read the <Link onPress={() => void openGuidelinesPage()}>Community Guidelines</Link>{' '}
        for more information on what sort of content is allowed on Quorvel as well as how to behave
        as a good Quorvel Citizen.
      </AppText>
      {timeout.resourceContent !== '' && <ContentToRemove content={timeout.resourceContent} />}
      <AppText>
        If you would like to get in contact with us, please send an email to{' '}
        <Link onPress={() => void openExternalLink(`mailto:${supportEmail}`, { confirm: false })}>
          {supportEmail}
        </Link>
      </AppText>
    </>
  );
}

/** The content that its author has to remove before they may come back. */
function ContentToRemove({ content }: { content: string }) {
  const { surface } = usePalette();
  const [busy, setBusy] = useState(false);
  // Does not hide the section itself. That happens when the time-out read by the screen has an
  // empty resourceContent or is over.
  const remove = async () => {
    setBusy(true);
    try {
      await clearTimeoutResource();
      showGrowlSnackbar('success', { message: 'The content has been removed.' });
    } catch (error) {
      // Caught here because the button drops the promise with void, so no caller would see the
      // failure.
      showErrorGrowl(error);
    } finally {
      // Runs after a failure as well, so that the button stops loading and the user can try again.
      setBusy(false);
    }
  };
  return (
    <>
      <Divider />
      <Section title="Being put in time-out was caused in part by the content below.">
        <View style={[styles.content, { backgroundColor: surface }]}>
          <AppText selectable>{content}</AppText>
        </View>
        <AppText>
          In order to be allowed back on Quorvel, you have to remove the content in question.
        </AppText>
      </Section>
      <AppButton
        label="Remove Content"
        variant="solid"
        loading={busy}
        onPress={() => void remove()}
      />
    </>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <AppText variant="titleSmall" role="heading">
      {title}
    </AppText>
    {children}
  </View>
);

/**
 * A text span rather than a button, so that the link flows and wraps within the sentence around
 * it. It takes plain text only.
 */
const Link = ({ onPress, children }: { onPress: () => void; children: string }) => (
  <TextSpan role="link" color="link" weight={700} onPress={onPress}>
    {children}
  </TextSpan>
);

function Divider() {
  const { faint } = usePalette();
  return <View style={[styles.divider, { backgroundColor: faint }]} />;
}

/**
 * flexGrow instead of a fixed height lets a short message sit in the middle of the scroll view,
 * while a long reason makes the column taller than the screen and scrolls.
 */
const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    justifyContent: 'center',
    alignItems: 'center',
    gap: space.lg,
    padding: space.xl,
  },
  section: { alignSelf: 'stretch', gap: space.sm },
  content: { padding: space.md, borderRadius: radius.md },
  divider: { alignSelf: 'stretch', height: 1 },
});
