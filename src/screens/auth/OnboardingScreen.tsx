/*
 * Shows a new member a grid of realms to follow before moving on to the root page. One Onboarding
 * object per mount loads the realms and then, on the side, the inviter; the view watches the
 * realms ref and the error controller. Both buttons end in finish, which changes the page, runs
 * the after-sign-up action if wanted, shows the growl about the inviter and clears what was kept
 * of them.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { RealmGrid } from '@/content/realm/RealmGrid';
import { showInviterFollowedGrowl } from '@/content/user/showInviterFollowedGrowl';
import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { Ref } from '@/core/ref';
import { Realm, User } from '@/models';
import { replaceWithRootRoute } from '@/routes/startRoutes';
import { AccountService } from '@/services/account/AccountService';
import { handleAfterAuthAction } from '@/services/account/afterAuth';
import { AppButton } from '@/ui/button/AppButton';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { PageFrame } from '@/ui/layout/PageFrame';
import { LoadingMascot } from '@/ui/motion/LoadingMascot';
import { useReactive, useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { AuthTitle } from './AuthTexts';

/** The questions to a new member before the first feed, so that there is something in it. */
class Onboarding {
  /**
   * Null means not loaded yet and shows the mascot; an empty list counts as loaded and goes to the
   * grid.
   */
  readonly realms = new Ref<Ref<Realm>[] | null>(null);
  /**
   * The callback gives the controller a way to run the whole load again after a failure.
   */
  readonly errors = new ErrorController(() => this.load());
  private inviter: Ref<User> | null = null;

  async load(): Promise<void> {
    try {
      const payload = await apiRequest('/web/onboarding/realms');
      // Not awaited, so the grid doesn't wait for the inviter. It starts only once the realms have
      // been answered, so a failed first request doesn't ask for the inviter either.
      void this.loadInviter();
      this.realms.set(Realm.registerList(payload.realms).peek());
    } catch (error) {
      this.errors.setFromError(error);
    }
  }

  private async loadInviter(): Promise<void> {
    // A failed request counts as having no inviter: it costs the growl at the end, but doesn't put
    // an error in place of the grid.
    const { inviteUser } = await apiRequest('/web/onboarding').catch(() => ({ inviteUser: null }));
    this.inviter = User.registerNullable(inviteUser);
  }

  finish(afterSignUp: boolean): void {
    // Started first but not awaited, so the steps below run without waiting for the page change to
    // settle.
    void replaceWithRootRoute();
    if (afterSignUp) handleAfterAuthAction({ isNewAccount: true });
    if (this.inviter) showInviterFollowedGrowl(this.inviter);
    // Cleared so that a second call can't show the growl again. The account service's ref goes
    // too, as the sign-up page takes its inviter from there.
    this.inviter = null;
    AccountService.instance.inviteUserRef.set(null);
  }
}

export function OnboardingScreen({ afterSignUp }: { afterSignUp: boolean }) {
  // The initializer function makes one object per mount; a plain new Onboarding() here would build
  // another at every render.
  const [onboarding] = useState(() => new Onboarding());
  useEffect(() => {
    void AccountService.instance.announceInitialPack();
    void onboarding.load();
  }, [onboarding]);
  return (
    <PageFrame bar={null}>
      <LoadStateBuilder
        controller={onboarding.errors}
        asPage={false}
        builder={() => (
          <Interests onboarding={onboarding} onDone={() => onboarding.finish(afterSignUp)} />
        )}
      />
    </PageFrame>
  );
}

function Interests({ onboarding, onDone }: { onboarding: Onboarding; onDone: () => void }) {
  const insets = useSafeAreaInsets();
  const foot = usePageFoot();
  const realms = useRefValue(onboarding.realms);
  // Reads isFollowing through the realms' refs, so following one in the grid turns Skip into
  // Proceed. Until the realms are there it is false, and the step can already be skipped.
  const followsSome = useReactive(
    () => onboarding.realms.value?.some((realm) => realm.value.isFollowing) ?? false,
  );
  // The foot is a sibling of the ScrollView, so its button stays in view however long the grid
  // gets.
  return (
    <>
      <ScrollView contentContainerStyle={[styles.column, { paddingTop: insets.top + 32 }]}>
        <View style={styles.heading}>
          <AuthTitle size={26}>What are you into?</AuthTitle>
          <AppText color="fgMuted" align="center">
            Follow your interests to discover awesome creators
          </AppText>
        </View>
        {realms ? (
          <RealmGrid realms={realms} buttonType="follow" onPress={null} />
        ) : (
          <LoadingMascot />
        )}
      </ScrollView>
      <View {...foot} style={[styles.foot, { paddingBottom: insets.bottom + space.sm }]}>
        {followsSome ? (
          <AppButton label="Proceed" variant="solid" primary block onPress={onDone} />
        ) : (
          <AppButton label="Skip" block onPress={onDone} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  column: { gap: 40, paddingHorizontal: space.md, paddingBottom: 32 },
  heading: { gap: 20, paddingHorizontal: 20 },
  foot: { paddingHorizontal: space.md, paddingTop: space.sm },
});
