/*
 * Exercises navigation with a page that opens further copies of itself. The route gives each copy
 * its number; openNext opens the following number with a chosen transition and waits until that
 * copy closes. The closing copy passes its own number to popAppRoute, and the waiting one shows it
 * as the last result. Besides this, a page can be guarded against leaving, and a small form can be
 * opened in a sheet or a pane.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { openStyleGuidePagesPage, styleGuidePagesRoute } from '@/pages/developer';
import { useBackRule } from '@/routes/back';
import type { Transition } from '@/routes/defineRoute';
import { popAppRoute, replaceStackWithRoute } from '@/routes/pushRoute';
import { SystemNavigationService } from '@/services/shell/SystemNavigationService';
import { AppButton } from '@/ui/button/AppButton';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { AppForm } from '@/ui/forms/AppForm';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { GuideRow, GuideSection } from './GuideSection';

/**
 * The type rejects a name that is not a Transition, but it does not notice one that is missing
 * from the list. The names are also the button labels, shown without capitalizing so that they
 * read as in code.
 */
const TRANSITIONS: Transition[] = [
  'topLevel',
  'noTransition',
  'fadeIn',
  'fade',
  'cupertino',
  'native',
  'leftToRight',
  'rightToLeft',
  'leftToRightWithFade',
  'rightToLeftWithFade',
  'downToUp',
  'upToDown',
  'zoom',
  'size',
];

/** Opens itself again with every transition, and can object to being left. */
export function PagesScreen({ number }: { number: string }) {
  // Written from two places, the back rule and openNext, so it shows whichever happened last.
  const [result, setResult] = useState('nothing yet');
  const [isGuarded, setGuarded] = useState(false);
  // The rule applies only while the page is guarded.
  useBackRule({
    applies: () => isGuarded,
    run: () => {
      // Clearing the guard makes it work once: the first attempt to leave lands here, and at the
      // next one the rule no longer applies. Without this line the rule would go on applying to
      // each attempt.
      setGuarded(false);
      setResult('a question, since this page was guarded');
    },
  });
  // One call stays pending for as long as the page it opened is there, so the result is set only
  // after the return to this copy.
  const openNext = async (transition: Transition) => {
    // The number arrives as a string, so it has to be converted before adding: "2" + 1 would give
    // "21", not 3.
    const closed = await openStyleGuidePagesPage(Number(number) + 1, { transition });
    // A page closed with its button returns its number, so page 3 reads "page 3". Leaving without
    // a result reads "nothing".
    setResult(closed ? `page ${closed}` : 'nothing');
  };
  // "Start over" replaces the stack with page "0", given as a string like each number of this
  // route, so the next page opened from there is 1.
  return (
    <PageFrame title={`Page ${number}`}>
      <ScrollView contentContainerStyle={styles.content}>
        <AppText color="fgMuted">{`Last result: ${result}`}</AppText>
        <GuideSection title="Leaving">
          <GuideRow>
            <AppButton
              label="Close with a result"
              variant="outline"
              onPress={() => popAppRoute(number)}
            />
            <AppButton label="Guard this page" variant="outline" onPress={() => setGuarded(true)} />
            <AppButton
              label="Start over"
              variant="outline"
              onPress={() => void replaceStackWithRoute(styleGuidePagesRoute, { number: '0' })}
            />
          </GuideRow>
        </GuideSection>
        <GuideSection title="Writing something">
          <GuideRow>
            <AppButton
              label="In a sheet"
              variant="outline"
              onPress={() => void showScrollableSheet('note', () => <Note />)}
            />
            <AppButton
              label="In a pane"
              variant="outline"
              onPress={() =>
                SystemNavigationService.instance.openSplitNavPane('note', () => (
                  <PageFrame title="Pane">
                    <Note />
                  </PageFrame>
                ))
              }
            />
          </GuideRow>
        </GuideSection>
        <GuideSection title="Opening the next page">
          <GuideRow>
            {TRANSITIONS.map((transition) => (
              <AppButton
                key={transition}
                label={transition}
                capitalize={false}
                variant="outline"
                onPress={() => void openNext(transition)}
              />
            ))}
          </GuideRow>
        </GuideSection>
      </ScrollView>
    </PageFrame>
  );
}

/**
 * Serves both the sheet and the pane. Each place mounts its own Note and so has its own form, and
 * text typed in one does not appear in the other.
 */
function Note() {
  const { form, note } = useForm(() => {
    // The submit handler is empty, so saving stores nothing. The field must come from the same
    // form that is returned, because the scaffold and the submit button use that form while the
    // input uses the field.
    const form = new AppForm({ onSubmit: () => {}, popOnSuccess: true });
    return { form, note: form.field<string>('note') };
  });
  return (
    <AppFormScaffold form={form}>
      <View style={styles.note}>
        <AppFormTextInput field={note} label="Note" />
        <AppFormSubmitButton form={form} label="Save" showWhenClean />
      </View>
    </AppFormScaffold>
  );
}

const styles = StyleSheet.create({
  content: { padding: space.md, gap: space.xl },
  note: { padding: space.md, gap: space.md },
});
