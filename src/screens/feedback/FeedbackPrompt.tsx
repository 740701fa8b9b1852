import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { trackFeedback } from '@/core/analytics';
import { attempt } from '@/core/attempt';
import { AppLogger } from '@/core/logger';
import { storeReview } from '@/platform/storeReview';
import { FeedbackService, feedbackGivenPref } from '@/services/feedback/FeedbackService';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator, minLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { nativeDriver } from '@/ui/motion/motion';
import { useOutOfReach } from '@/ui/pager/useOutOfReach';
import { IllustrationImage } from '@/ui/states/EmptyState';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

const logger = new AppLogger('FeedbackService');
const FADE_MS = 150;
/** A tap that was meant for the page under the dialog answers nothing. */
const SETTLE_MS = 1000;

interface PageProps {
  close: () => void;
  onRemindMe: () => void;
}

/** Asks whether people enjoy the app, and those who don't what would help. */
export function FeedbackPrompt({ close }: { close: () => void }) {
  const [isUnhappy, setUnhappy] = useState(false);
  const wantsReminder = useRef(false);
  useEffect(() => {
    trackFeedback('request');
    return () => {
      if (!wantsReminder.current) void feedbackGivenPref.set(true);
    };
  }, []);
  const onRemindMe = () => {
    wantsReminder.current = true;
    trackFeedback('remindMe');
    void FeedbackService.instance.scheduleReminder();
    close();
  };
  return (
    <View>
      <Faded visible={!isUnhappy}>
        <Question close={close} onRemindMe={onRemindMe} onNo={() => setUnhappy(true)} />
      </Faded>
      <Faded visible={isUnhappy}>
        <Suggestions close={close} onRemindMe={onRemindMe} />
      </Faded>
    </View>
  );
}

function Faded({ visible, children }: { visible: boolean; children: React.ReactNode }) {
  const [opacity] = useState(() => new Animated.Value(visible ? 1 : 0));
  useEffect(() => {
    const toValue = visible ? 1 : 0;
    Animated.timing(opacity, { toValue, duration: FADE_MS, useNativeDriver: nativeDriver }).start();
  }, [opacity, visible]);
  const box = useOutOfReach(!visible);
  return (
    <Animated.View
      {...box}
      aria-hidden={!visible}
      style={[!visible && styles.hidden, { opacity, pointerEvents: visible ? 'auto' : 'none' }]}
    >
      {children}
    </Animated.View>
  );
}

function Question({ close, onRemindMe, onNo }: PageProps & { onNo: () => void }) {
  const [isSettled, setSettled] = useState(false);
  const [canReview] = useState(() =>
    storeReview.isAvailable().catch((error) => {
      logger.severe('Something went wrong when checking in-app-review availability.', error);
      return false;
    }),
  );
  useEffect(() => {
    const timer = setTimeout(() => setSettled(true), SETTLE_MS);
    return () => clearTimeout(timer);
  }, []);

  const onYes = async () => {
    trackFeedback('positive');
    const asksHere = (await canReview) && !FeedbackService.instance.useStoreListing;
    void attempt(logger, 'ask for a review', () =>
      asksHere ? storeReview.request() : storeReview.openStorePage(),
    );
    close();
  };
  return (
    <View style={styles.page}>
      <IllustrationImage illustration={illustrations.mobileSurvey} />
      <AppText variant="titleMedium" align="center" role="heading">
        Are you enjoying the Quorvel app?
      </AppText>
      <View style={styles.answers}>
        <AppButton label="No" variant="outline" disabled={!isSettled} onPress={onNo} />
        <AppButton
          label="Yes"
          variant="solid"
          primary
          disabled={!isSettled}
          onPress={() => void onYes()}
        />
      </View>
      <AppButton label="Remind me later" disabled={!isSettled} onPress={onRemindMe} />
    </View>
  );
}

function Suggestions({ close, onRemindMe }: PageProps) {
  const { form, content } = useForm(() => {
    const form = new AppForm({
      submitUrl: '/web/report/feedback/submit/1',
      onBeforeSubmit: (values) => {
        if (typeof values.content !== 'string') return false;
        values.content = values.content.trim();
        return true;
      },
      onSubmitSuccess: () => {
        close();
        const message = "Thanks for your feedback! We'll be taking a look at this 🔍👀";
        showGrowlSnackbar('success', { message });
        trackFeedback('negative');
      },
    });
    const trimmed = (check: (text: string | null) => string | null) => (text: string | null) =>
      check(text?.trim() ?? null);
    const validators = [trimmed(minLengthValidator(10)), trimmed(maxLengthValidator(500))];
    return { form, content: form.field<string>('content', { initialValue: '', validators }) };
  });
  return (
    <View style={styles.page}>
      <AppText variant="titleMedium" align="center" role="heading">
        We're sorry to hear that! How can we improve the Quorvel app?
      </AppText>
      <View style={styles.input}>
        <AppFormTextInput field={content} label="Leave us feedback" multiline />
      </View>
      <View style={styles.answers}>
        <AppButton
          label="Close"
          variant="outline"
          onPress={() => {
            trackFeedback('none');
            close();
          }}
        />
        <AppFormSubmitButton form={form} label="Submit" showWhenClean />
      </View>
      <AppButton label="Remind me later" onPress={onRemindMe} />
    </View>
  );
}

const styles = StyleSheet.create({
  hidden: { position: 'absolute', left: 0, right: 0, top: 0 },
  page: { alignItems: 'center', gap: space.lg },
  answers: { flexDirection: 'row', gap: space.md },
  input: { alignSelf: 'stretch' },
});
