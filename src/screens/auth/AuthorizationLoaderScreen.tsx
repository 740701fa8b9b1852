/*
 * Turns the three parts of an authorization link into a signed-in account while a waiting page
 * shows. Mounting starts one request; its answer is checked, join options are saved, and
 * onboarding opens. A throw on the way leads to an error growl and the sign-in pages instead.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackEmailValidation, trackEmailValidationFailure } from '@/core/analytics';
import { apiPath, apiRequest, secretSegment } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { openOnboardingPage } from '@/pages/auth';
import { redirectToAuth } from '@/routes/startRoutes';
import { saveJoinOptions } from '@/services/config/RemoteConfigService';
import { PageFrame } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { checkSignIn } from './checkSignIn';

interface AuthorizationLoaderScreenProps {
  userId: number;
  code: string;
  type: string;
}

/** Finishes a new account, for whoever opened the link in the e-mail. */
export function AuthorizationLoaderScreen(link: AuthorizationLoaderScreenProps) {
  const { userId, code, type } = link;
  // The three values are the dependencies rather than the props object, which can be a new one at
  // each render and would then send the request again.
  useEffect(() => {
    void authorizeAccount({ userId, code, type });
  }, [userId, code, type]);
  return (
    <PageFrame bar={null}>
      <View style={styles.middle}>
        <LoadingMascot />
        <AppText color="fgMuted">Opening your account...</AppText>
      </View>
    </PageFrame>
  );
}

async function authorizeAccount({ userId, code, type }: AuthorizationLoaderScreenProps) {
  try {
    const path = apiPath`/web/auth/authorize/${userId}/${secretSegment(code)}/${type}`;
    checkSignIn(await apiRequest(path));
    trackEmailValidation('email');
    // Awaited before the page changes, so onboarding doesn't open until this has settled; a
    // rejection here lands in the catch as well.
    await saveJoinOptions();
    void openOnboardingPage({ afterSignUp: true });
  } catch (error) {
    showErrorGrowl(error);
    trackEmailValidationFailure('email');
    void redirectToAuth();
  }
}

const styles = StyleSheet.create({
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.lg },
});
