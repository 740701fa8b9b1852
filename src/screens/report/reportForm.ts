import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadMap, payloadTypes } from '@/core/payload';
import { AppForm } from '@/ui/forms/AppForm';
import { maxLengthValidator } from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import type { ReportData, ReportReason } from './reportReasons';

export function makeReportForm({ resourceName, resource, reasons }: ReportData) {
  const limits = { description: Number.POSITIVE_INFINITY, source: Number.POSITIVE_INFINITY };
  const reasonOf = (key: unknown) => reasons.find((it) => it.key === key);
  const thank = () =>
    showGrowlSnackbar('success', { message: `Successfully reported the ${resourceName}` });

  const form = new AppForm({
    loadUrl: '/web/report',
    submitUrl: '/web/report/submit',
    popOnSuccess: true,
    onLoad: ({ maxLengthDescription, maxLengthSource }) => {
      limits.description = getIfType(maxLengthDescription, payloadTypes.int) ?? limits.description;
      limits.source = getIfType(maxLengthSource, payloadTypes.int) ?? limits.source;
    },
    onBeforeSubmit: (values) => {
      values.resourceName = resource.typeName;
      values.resourceId = resource.id;
      keepWhatTheReasonAsks(values, reasonOf(values.reason));
      return true;
    },
    onSubmitSuccess: thank,
    onSubmitError: tellRefusal,
  });
  const context = form.field<string[]>('context', { initialValue: [], optional: true });
  const reason = form.field<string>('reason');
  const upTo = (key: keyof typeof limits) => (text: string | null) =>
    maxLengthValidator(limits[key])(text);
  return {
    form,
    reason,
    context,
    description: form.field<string>('description', {
      optional: true,
      validators: [upTo('description')],
    }),
    source: form.field<string>('source', {
      optional: true,
      // Nobody sees or can shorten what an earlier reason asked for.
      validators: [
        (text) => (reasonOf(reason.value.peek())?.sourcePrompt ? upTo('source')(text) : null),
      ],
    }),
    /** Boxes ticked for one reason don't count for another. */
    chooseReason: (key: string) => {
      if (reason.value.peek() === key) return;
      context.setValue([]);
      reason.edit(key);
      void form.validateAll();
    },
  };
}

function keepWhatTheReasonAsks(values: JsonMap, reason: ReportReason | undefined): void {
  const context = values.context as string[] | null;
  if (!context?.length || !reason?.contextOptions) delete values.context;
  if (!values.source || !reason?.sourcePrompt) delete values.source;
}

function tellRefusal(payload: JsonMap): void {
  const errors = getPayloadMap(payload.errors);
  const message =
    errors.description === true
      ? 'Something is wrong with the description of your report.'
      : errors.source === true
        ? 'Something is wrong with the stolen source of your report.'
        : undefined;
  showGrowlSnackbar('error', { message });
}

export type ReportFormParts = ReturnType<typeof makeReportForm>;
