/*
 * Lets the signed-in user edit username, display name, pronouns and website in one form, next to
 * rows that lead to the frame, header and bio pages. makeDetailsForm builds the fields together
 * with refs for the offered pronouns and the locks, and each load fills both from the same
 * payload. The components subscribe to those refs to disable inputs, swap the help text or leave
 * out the pronoun group. After a save the profile address is requested again so that new locks
 * show at once. The picture and the heading read the shared user model, not the fields, so unsaved
 * typing doesn't appear there.
 */
import { StyleSheet, View } from 'react-native';
import { SquareImageForm } from '@/content/media/forms/SquareImageForm';
import { useFrameReach } from '@/content/user/AvatarHeaderBanner';
import { UserHeaderPicture } from '@/content/user/UserHeaderPicture';
import { apiRequest } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { Dogtag, type User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { plainName } from '@/models/personName';
import { openAvatarFramePage, openBioEditorPage, openProfileHeaderPage } from '@/pages/settings';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import type { FormField } from '@/ui/forms/FormField';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormToggleChip } from '@/ui/forms/inputs/choices';
import { FormFieldGroup, FormLabel } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import {
  availabilityValidator,
  hyphenUnderscorePattern,
  maxLengthValidator,
  minLengthValidator,
  patternValidator,
} from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { PageFrame } from '@/ui/layout/PageFrame';
import { ListRow } from '@/ui/lists/ListRow';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { useIsAhead } from '@/ui/time/liveTime';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { BIO_LOCKED, PROFILE_PATH, profileForm } from './profileForm';

/** The form for the signed-in user's picture and name, with links to frame, header and bio. */
export function ProfileSettingsScreen() {
  // The form itself goes to the scaffold and the save button; the remaining refs and fields are
  // spread into Details.
  const { form, ...details } = useForm(makeDetailsForm);
  return (
    <PageFrame title="Edit Profile" actions={<AppFormSubmitButton form={form} label="Save" />}>
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.page}>
          <ProfilePictures />
          <ProfilePageLinks isBioLocked={details.isBioLocked} />
          <Details {...details} />
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

/**
 * The callbacks passed to profileForm name refs and fields declared further down as constants.
 * They may run only after this function has reached its end, or reading those names would throw.
 */
function makeDetailsForm() {
  const form = profileForm({
    savedMessage: 'Successfully updated account details.',
    fill: (user, payload) => {
      const dogtags = Dogtag.registerList(getPayloadList(payload.dogtags)).peek();
      // Has to come before pronounIds.load, because wornPronouns drops each id that isn't among
      // the pronouns on offer. With the list still empty the user's pronouns would load as none,
      // and a save could then remove them.
      pronouns.set(dogtags.map((tag) => tag.peek()).filter(({ type }) => type === 'pronoun'));
      lock(payload);
      pronounIds.load(wornPronouns(user, pronouns.peek()));
      username.load(user.username);
      name.load(ownName(user));
      website.load(user.webSite);
    },
    // A name that was changed just now can't be changed again so soon.
    onSaved: () => void lockAgain().catch(() => {}),
  });
  // Requests the profile without reloading the form, so that edits begun after the save survive in
  // fields that are still open. A field is put back to the stored value only if its ref holds a
  // date after lock has run; null means it is still free and stays untouched. If the request
  // fails, onSaved swallows the error and the locks stay as they were, since the save itself has
  // already succeeded.
  const lockAgain = async () => {
    lock(await apiRequest(PROFILE_PATH));
    const user = currentUserRef.peek()?.peek();
    // What was typed there meanwhile could neither be saved nor changed back.
    if (user && usernameFreeOn.peek()) username.load(user.username);
    if (user && nameFreeOn.peek()) name.load(ownName(user));
  };
  /** Closes what the site doesn't let anybody change at the moment. */
  const lock = (payload: JsonMap) => {
    usernameFreeOn.set(timeAfter(payload.usernameTimeLeft));
    nameFreeOn.set(timeAfter(payload.nameTimeLeft));
    // Compared strictly with true, so a payload without the flag counts as not locked.
    isBioLocked.set(payload.isBioLocked === true);
  };
  const pronouns = new Ref<Dogtag[]>([]);
  const usernameFreeOn = new Ref<Date | null>(null);
  const nameFreeOn = new Ref<Date | null>(null);
  const isBioLocked = new Ref(false);

  // Holds ids in the order of selection, which matters because the help text promises that
  // pronouns show in that order.
  const pronounIds = form.field<number[]>('pronoun_dogtags', { initialValue: [], optional: true });
  // The one field here that isn't optional. Its length must lie between 3 and 30, and its
  // availability is asked of the site as well.
  const username = form.field<string>('username', {
    trims: true,
    validators: [
      minLengthValidator(3),
      maxLengthValidator(30),
      patternValidator(hyphenUnderscorePattern),
    ],
    asyncValidators: [isFree('username', 'username', (user) => user.username)],
  });
  const name = form.field<string>('name', {
    optional: true,
    trims: true,
    validators: [maxLengthValidator(100)],
    asyncValidators: [isFree('name', 'display name', (user) => plainName(user.displayName))],
  });
  // Checked for length alone; whether the text is a real address isn't tested here.
  const website = form.field<string>('web_site', {
    optional: true,
    trims: true,
    validators: [maxLengthValidator(250)],
  });
  return {
    form,
    pronouns,
    usernameFreeOn,
    nameFreeOn,
    isBioLocked,
    pronounIds,
    username,
    name,
    website,
  };
}

/** The site lets names be changed only once in a while. */
function timeAfter(timeLeft: unknown): Date | null {
  // A value that isn't an integer counts as 0, which means no waiting time.
  const left = getIfType(timeLeft, payloadTypes.int) ?? 0;
  // The time left is in milliseconds and is added to the server's clock, not the device's. With
  // 60000 left the result is one minute after serverNow; with 0 or less it is null, which the
  // callers read as free to change now.
  return left >= 1 ? new Date(serverNow().getTime() + left) : null;
}

/** The site shows the username for people who gave no other name. */
const ownName = ({ displayName, username }: User) =>
  displayName === username ? '' : plainName(displayName);

/**
 * Collects the ids of the user's dogtags, drops repeats while keeping the first position, then
 * keeps those on offer. Dogtags with ids [4, 9] and [9, 2] and offered pronouns 2 and 9 give [9,
 * 2]. Dogtags of other types fall out here, so they never get into the pronoun field.
 */
function wornPronouns({ dogtags }: User, pronouns: readonly Dogtag[]): number[] {
  const known = new Set(pronouns.map(({ id }) => id));
  return [...new Set(dogtags.flatMap(({ ids }) => ids))].filter((id) => known.has(id));
}

/** Checks that nobody else has the name. The user's current one needs no check. */
const isFree =
  (path: string, label: string, current: (user: User) => string) => (value: string | null) => {
    // Read at each check, not once when the form is made, so that after a save the new name is the
    // one that counts as the user's own.
    const user = currentUserRef.peek()?.peek();
    // Built anew for each value because initialValue depends on the current user. For the display
    // name it is the plain form, the same form in which ownName loads it into the field.
    const check = availabilityValidator({
      checkPath: `/web/dash/profile/check-field-availability/${path}`,
      label,
      initialValue: user && current(user),
      allowEmpty: true,
    });
    return check(value);
  };

function ProfilePictures() {
  // Follows which user is signed in. The ref is handed on, and Names subscribes to it for changes
  // within that user.
  const user = useRefValue(currentUserRef);
  if (!user) return null;
  return (
    <View>
      <UserHeaderPicture user={user} />
      <View style={styles.avatar}>
        <SquareImageForm user={user} />
      </View>
      <Names user={user} />
    </View>
  );
}

function Names({ user }: { user: Ref<User> }) {
  const { displayName, username } = useRefValue(user);
  // Takes the same AVATAR size that the overlap in the styles is worked out from, so the space
  // above the names and the position of the picture change together.
  const marginTop = useFrameReach(user, AVATAR);
  return (
    <View style={[styles.names, { marginTop }]}>
      <AppText variant="titleLarge" role="heading" align="center" numberOfLines={2}>
        {displayName}
      </AppText>
      <AppText color="fgMuted" align="center" numberOfLines={1}>
        {`@${username}`}
      </AppText>
    </View>
  );
}

function ProfilePageLinks({ isBioLocked }: { isBioLocked: Ref<boolean> }) {
  // The lock is peeked at when the row is pressed, so the latest value counts without this
  // component subscribing to it. The row stays pressable while locked and answers with the reason
  // instead of opening the editor.
  const editBio = () => {
    if (isBioLocked.peek()) showGrowlSnackbar('error', { message: BIO_LOCKED });
    else void openBioEditorPage();
  };
  return (
    <View>
      <ListRow
        label="Choose your avatar frame"
        icon="radio-circle"
        showChevron
        onPress={() => void openAvatarFramePage()}
      />
      <ListRow
        label="Edit your header"
        icon="screenshot"
        showChevron
        onPress={() => void openProfileHeaderPage()}
      />
      <ListRow label="Edit your bio" icon="edit" showChevron onPress={editBio} />
    </View>
  );
}

/**
 * Derived from what makeDetailsForm returns, so a field added there is available in Details
 * without a second declaration.
 */
type DetailsProps = Omit<ReturnType<typeof makeDetailsForm>, 'form' | 'isBioLocked'>;

function Details(props: DetailsProps) {
  const usernameFreeOn = useRefValue(props.usernameFreeOn);
  // A date that has passed counts as unlocked even though the ref still holds it, so the lock is
  // decided by the time and not by whether a date exists.
  const isUsernameLocked = useIsAhead(usernameFreeOn);
  const isNameLocked = useIsAhead(useRefValue(props.nameFreeOn));
  return (
    <View style={styles.details}>
      <SectionHeader title="Details" size={19} />
      <FormFieldGroup label="Username">
        <AppFormTextInput
          field={props.username}
          label="Username"
          autoCapitalize="none"
          autoCorrect={false}
          disabled={isUsernameLocked}
        />
        <UsernameHelp freeOn={isUsernameLocked ? usernameFreeOn : null} />
      </FormFieldGroup>
      <FormFieldGroup label="Display Name (optional)">
        <AppFormTextInput field={props.name} label="Display Name" disabled={isNameLocked} />
        <Help text="Your display name is an optional personal identifier (such as a company name or real name). Unlike usernames, display names can contain spaces and special characters." />
      </FormFieldGroup>
      <Pronouns pronouns={props.pronouns} field={props.pronounIds} />
      <FormFieldGroup label="Website (optional)">
        <AppFormTextInput
          field={props.website}
          label="Website"
          inputMode="url"
          autoCapitalize="none"
          autoCorrect={false}
        />
      </FormFieldGroup>
    </View>
  );
}

const Help = ({ text }: { text: string }) => (
  <AppText variant="bodySmall" color="fgMuted">
    {text}
  </AppText>
);

/**
 * Null means the username can be changed, and the text warns of what a change does to the profile
 * URL. A date means it is locked, and the text tells how long that lasts.
 */
function UsernameHelp({ freeOn }: { freeOn: Date | null }) {
  if (!freeOn) {
    return (
      <Help text="Changing your username will change your public profile URL. Any current links to your old profile URL will not automatically redirect to your new profile URL." />
    );
  }
  // The sentence already says "in", so the ending is cut from the relative time: "3 days from now"
  // becomes "You can change it again in 3 days."
  return (
    <View>
      <Help text="You can only change your username once a week." />
      <RelativeTimeText
        date={freeOn}
        allowFuture
        builder={(time) => (
          <Help text={`You can change it again in ${time.replace(' from now', '')}.`} />
        )}
      />
    </View>
  );
}

interface PronounsProps {
  pronouns: Ref<Dogtag[]>;
  field: FormField<number[]>;
}

function Pronouns({ pronouns, field }: PronounsProps) {
  const offered = useRefValue(pronouns);
  // The list starts out empty, so the group stays away until a load has brought pronouns, and for
  // good if the site offers none.
  if (offered.length === 0) return null;
  return (
    <View role="group" aria-label="Pronouns (optional)" style={styles.pronouns}>
      <FormLabel size={14}>Pronouns (optional)</FormLabel>
      <View style={styles.chips}>
        {offered.map(({ id, text }) => (
          <FormToggleChip key={id} field={field} item={id} label={text} />
        ))}
      </View>
      <Help text="You can select multiple pronouns. Multiple pronouns will show in the order you select them." />
    </View>
  );
}

/**
 * Must stand above the styles, which read it as soon as the module is evaluated. The avatar's top
 * margin becomes -160 / 2 = -80.
 */
const AVATAR = 160;

const styles = StyleSheet.create({
  page: { paddingBottom: space.xxl, gap: space.lg },
  /** Half of it lies on the header. */
  avatar: { marginTop: -AVATAR / 2 },
  names: { paddingTop: space.sm, paddingHorizontal: space.lg },
  details: { paddingHorizontal: space.lg, gap: space.xl },
  pronouns: { gap: space.sm },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
