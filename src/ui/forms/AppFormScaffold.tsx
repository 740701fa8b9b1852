/*
 * Keeps the children out until the form's `loaded` turns true, within a builder that follows the
 * form's error controller, and leaves it to a hook to ask about changes that would be lost.
 */
import type { ReactNode } from 'react';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import type { AppForm } from './AppForm';
import { useDiscardQuestion } from './useDiscardQuestion';

interface AppFormScaffoldProps {
  form: AppForm;
  children: ReactNode;
}

/** Around the inputs of a form's page: waits for its values, and asks before changes are lost. */
export function AppFormScaffold({ form, children }: AppFormScaffoldProps) {
  useDiscardQuestion({
    // A function, because `asksBeforeLeaving` peeks at the values and so redraws nothing: it has
    // to be read afresh for each question.
    applies: () => form.asksBeforeLeaving,
    message: 'Are you sure you want to discard your unsaved changes?',
    form,
  });
  return (
    <LoadStateBuilder
      controller={form.errorController}
      asPage={false}
      builder={() => <LoadedForm form={form}>{children}</LoadedForm>}
    />
  );
}

function LoadedForm({ form, children }: AppFormScaffoldProps) {
  return useRefValue(form.loaded) ? children : <LoadingView />;
}
