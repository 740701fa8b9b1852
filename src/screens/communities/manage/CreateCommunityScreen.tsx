/*
 * Makes a new community from a name and a URL path, then leads its founder to the pages for
 * setting it up. The form checks the path's shape locally and its availability on the server
 * before it posts. On success the community is registered, tracked and added to the shell store,
 * and the navigation follows only if this screen is still open. A ref shared by the success
 * callback and the unmount effect keeps a finished creation from being counted as a cancelled one.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { trackCommunityCreate, trackEvent } from '@/core/analytics';
import type { JsonMap } from '@/core/jsonTypes';
import { Community } from '@/models';
import { hasPermissions } from '@/models/permissions';
import {
  openCommunityDetailsEditPage,
  openCommunityEditorPage,
  openCommunityPage,
} from '@/pages/communities';
import { siteBaseUrl } from '@/platform/addresses';
import { useIsOpen } from '@/routes/back';
import { popToRootRoute } from '@/routes/pushRoute';
import { findCommunity } from '@/services/communities/communityFields';
import { currentShellStore } from '@/services/shell/ShellStore';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { GuidelinesNotice } from '@/ui/forms/GuidelinesNotice';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import {
  availabilityValidator,
  hyphenPattern,
  maxLengthValidator,
  patternValidator,
} from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Founds a community, and leads to what it needs first. */
export function CreateCommunityScreen() {
  // A ref and not state, because the cleanup below closes over the first render and must still
  // read the latest value when it runs.
  const isCreated = useRef(false);
  const isOpen = useIsOpen();
  const { form, name, path } = useForm(() =>
    makeCreationForm(() => {
      // Set before any navigation, since going back to the root route can unmount this screen and
      // run the cleanup. The return value is read at the moment of success, not when the form was
      // made.
      isCreated.current = true;
      return isOpen();
    }),
  );
  // With an empty dependency list the cleanup runs on unmount and not between renders, so leaving
  // without a created community sends one cancel event.
  useEffect(
    () => () => {
      if (!isCreated.current) trackEvent('community_create_cancel');
    },
    [],
  );
  // Trimmed like the field itself, so the address in the help text matches what will be sent.
  // Typing " my-place " shows a URL that ends in /c/my-place.
  const typedPath = useReactive(() => path.value.value?.trim() ?? '');
  return (
    <PageFrame title="Create Community" actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <SectionHeader title="Create Your Community" size={19} />
          <AppText color="fgMuted">
            Communities are a magical place where people of similar interests gather.
          </AppText>
          <FormFieldGroup
            label="Name"
            help="Choose a short and descriptive name for your Community."
          >
            <AppFormTextInput field={name} label="Name" />
          </FormFieldGroup>
          <FormFieldGroup
            label="URL Path"
            help={`Community URLs should be memorable, unique, and as short as possible.\n${siteBaseUrl}/c/${typedPath}`}
          >
            <AppFormTextInput
              field={path}
              label="URL Path"
              autoCapitalize="none"
              autoCorrect={false}
            />
          </FormFieldGroup>
          <GuidelinesNotice />
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

/** The path was free a moment ago. */
async function findFounded({ path }: JsonMap): Promise<JsonMap | null> {
  // Looks up who holds the path now. Finding a community there isn't enough, as somebody else may
  // have taken the path, so it counts as the founded one only if the current user has permissions
  // in it; otherwise the result is null.
  const { community, answer } = await findCommunity({ path: String(path) });
  return hasPermissions(community.peek()) ? answer : null;
}

/** `onCreated` tells whether the way leads on to the new community. */
function makeCreationForm(onCreated: () => boolean) {
  const form = new AppForm({
    submitUrl: '/web/dash/communities/save',
    findAnswer: findFounded,
    onSubmitSuccess: (payload) => {
      const community = Community.registerNullable(payload.community);
      if (!community) throw new Error('Payload returned no community');
      // Asked once and kept, because `popToRootRoute` below may close this screen and change the
      // answer.
      const leadsOn = onCreated();
      trackCommunityCreate();
      currentShellStore.peek()?.addCommunity(community);
      // If the user has left in the meantime, the community is still tracked, stored and
      // announced, but they aren't pulled away from where they are now.
      if (leadsOn) {
        popToRootRoute();
        // The three pages are opened on top of the root in this order, so the details form comes
        // last and going back leads through the editor to the community page.
        void openCommunityPage('create', { community });
        void openCommunityEditorPage(community);
        void openCommunityDetailsEditPage(community);
      }
      showGrowlSnackbar('success', { message: 'Successfully made your new Community.' });
    },
  });
  // The length and pattern checks need no network; whether the path is still free can only be told
  // by the server, hence the separate async validator.
  const path = form.field<string>('path', {
    trims: true,
    validators: [maxLengthValidator(50), patternValidator(hyphenPattern)],
    asyncValidators: [
      availabilityValidator({
        checkPath: '/web/dash/communities/check-field-availability/path',
        label: 'path',
      }),
    ],
  });
  const name = form.field<string>('name', {
    trims: true,
    validators: [maxLengthValidator(100)],
  });
  return { form, name, path };
}

const styles = StyleSheet.create({ column: { padding: space.md, gap: space.xl } });
