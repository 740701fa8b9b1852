import type { ReactNode } from 'react';
import { useBackRule } from '@/routes/back';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import type { AppForm } from './AppForm';

interface AppFormScaffoldProps {
  form: AppForm;
  children: ReactNode;
}

/** Around the inputs of a form's page: waits for its values, and asks before changes are lost. */
export function AppFormScaffold({ form, children }: AppFormScaffoldProps) {
  useLeaveGuard(form);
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

/** Every way out of the page comes through here, and each asks once. */
function useLeaveGuard(form: AppForm): void {
  useBackRule({
    applies: () => form.asksBeforeLeaving,
    run: async (goOn) => {
      const discard = await showConfirmDialog({
        type: 'yes',
        message: 'Are you sure you want to discard your unsaved changes?',
      });
      if (discard) goOn();
    },
  });
}
