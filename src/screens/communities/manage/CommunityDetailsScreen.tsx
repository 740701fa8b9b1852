/*
 * Edits a community's name, theme and post placeholder, and leads on to the pages for its header
 * and description. makeDetailsForm builds the form once, and its load reads the community afresh
 * and fills the fields from that. A save registers the returned community, and parts that
 * subscribe to its ref, such as the banner, can then redraw. The pictures lie outside the form's
 * own fields, so the Save button does not cover them.
 */
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { SquareImageForm } from '@/content/media/forms/SquareImageForm';
import { openThemePresetPicker } from '@/content/theme/openThemePresetPicker';
import { apiPath } from '@/core/api';
import type { Ref } from '@/core/ref';
import { Community, type Theme } from '@/models';
import { openCommunityDescriptionEditPage, openCommunityHeaderEditPage } from '@/pages/communities';
import { findCommunity } from '@/services/communities/communityFields';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { encodeTheme, FormThemeField, isSameTheme } from '@/ui/forms/FormThemeField';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { useForm } from '@/ui/forms/useForm';
import { maxLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { GradientBanner } from '@/ui/image/GradientBanner';
import { ListRow } from '@/ui/lists/ListRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';

/** The form for a community's name and look. */
export function CommunityDetailsScreen({ community }: { community: Ref<Community> }) {
  // path is a field of the form too, but it is not handed out here because the page has no input
  // for it.
  const { form, name, theme, placeholder } = useForm(() => makeDetailsForm(community));
  return (
    <CommunityPageFrame
      community={community}
      title="Community Details"
      actions={<AppFormSubmitButton form={form} label="Save" />}
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <CommunityPictures community={community} />
          <View style={styles.fields}>
            <FormThemeField
              field={theme}
              help="The theme colors that will be used within the Community."
              pick={openThemePresetPicker}
            />
            <SectionHeader title="Details" />
            <FormFieldGroup
              label="Name"
              help="Choose a short and descriptive name for your Community."
            >
              <AppFormTextInput field={name} label="Name" />
            </FormFieldGroup>
            <FormFieldGroup
              label="Post Placeholder (optional)"
              help="Customize the placeholder message for post creations. This only shows on the Web site and in the Client."
            >
              <AppFormTextInput field={placeholder} label="Post Placeholder" />
            </FormFieldGroup>
          </View>
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

function CommunityPictures({ community }: { community: Ref<Community> }) {
  const { biBg } = usePalette();
  // Subscribes to the community, so a header changed on the page opened from here shows on the
  // banner when the user comes back.
  const header = useReactive(() => community.value.header);
  return (
    <View>
      <GradientBanner item={header} color={biBg} />
      <View style={styles.thumbnail}>
        <SquareImageForm community={community} />
      </View>
      <ListRow
        label="Edit Header"
        icon="screenshot"
        showChevron
        onPress={() => void openCommunityHeaderEditPage(community)}
      />
      <ListRow
        label="Edit Description"
        icon="edit"
        showChevron
        onPress={() => void openCommunityDescriptionEditPage(community)}
      />
    </View>
  );
}

/**
 * The fields are declared after the form whose onLoad uses them. This works because onLoad runs
 * later, once the constants below are set; a call during construction would throw.
 */
function makeDetailsForm(community: Ref<Community>) {
  const { id } = community.peek();
  const form = new AppForm({
    submitUrl: apiPath`/web/dash/communities/save/${id}`,
    // All of it is saved, so it has to be what others have made of it meanwhile.
    onLoad: async (_, isLatest) => {
      // The form has no loadUrl, so the first argument of onLoad is ignored and the values come
      // from this lookup.
      const { community: read } = await findCommunity({ id });
      // Another load may have begun during the await. Dropping the older answer keeps it from
      // overwriting the fields with values that are out of date.
      if (!isLatest()) return;
      // Fills the fields from the ref that was just read and not from the community prop, so they
      // hold what the lookup returned.
      const held = read.peek();
      path.load(held.path);
      name.load(held.name);
      // The theme is a ref of its own inside the community, while the field holds a plain Theme,
      // hence the second peek.
      theme.load(held.theme.peek());
      placeholder.load(held.postPlaceholderText);
    },
    onSubmitSuccess: (payload) => {
      Community.registerNullable(payload.community);
      showGrowlSnackbar('success', { message: 'Successfully saved your Community.' });
    },
  });
  // Has no input on this page. It is loaded so that the form holds the community's present path
  // alongside the values the user can edit.
  const path = form.field<string>('path');
  // Of the two text inputs shown, this one is required and has its surrounding space trimmed. Both
  // are held to a maximum length of 100.
  const name = form.field<string>('name', {
    trims: true,
    validators: [maxLengthValidator(100)],
  });
  // A theme is an object, so the field needs its own rules: encodeTheme gives the form in which it
  // is sent, and isSameTheme decides whether two themes are equal, where comparing by identity
  // would tell equal copies apart.
  const theme = form.field<Theme>('theme', {
    optional: true,
    encode: encodeTheme,
    isSame: isSameTheme,
  });
  // Optional, so the placeholder can be cleared and the form still saved.
  const placeholder = form.field<string>('post_placeholder_text', {
    optional: true,
    validators: [maxLengthValidator(100)],
  });
  return { form, name, theme, placeholder };
}

/**
 * The thumbnail's negative margin pulls it 80 up over the banner, so a change to its size or the
 * banner's height has to be matched there.
 */
const styles = StyleSheet.create({
  column: { paddingBottom: space.xl, gap: space.md },
  /** Half of it lies on the banner. */
  thumbnail: { marginTop: -80, marginBottom: space.md },
  fields: { paddingHorizontal: space.md, gap: space.xl },
});
