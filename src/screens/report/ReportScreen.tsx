import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ReportTarget } from '@/pages/posts';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormListCheckbox, FormRadioOption } from '@/ui/forms/inputs/choices';
import { useForm } from '@/ui/forms/useForm';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { makeReportForm, type ReportFormParts } from './reportForm';
import { type ReportReason, reportDataFor } from './reportReasons';

/** Tells the site's moderators what is wrong with something. */
export function ReportScreen(target: ReportTarget) {
  const [data] = useState(() => reportDataFor(target));
  const parts = useForm(() => makeReportForm(data));
  return (
    <PageFrame
      title={`Report ${data.resourceName}`}
      actions={<AppFormSubmitButton form={parts.form} label="Submit" />}
    >
      <AppFormScaffold form={parts.form}>
        <FormScroller contentContainerStyle={styles.column}>
          <AppText variant="titleMedium" role="heading">
            What's the reason?
          </AppText>
          <View role="radiogroup" aria-label="What's the reason?">
            {data.reasons.map((reason) => (
              <Reason key={reason.key} reason={reason} parts={parts} />
            ))}
          </View>
          <Description {...parts} />
        </FormScroller>
      </AppFormScaffold>
    </PageFrame>
  );
}

function Reason({ reason, parts }: { reason: ReportReason; parts: ReportFormParts }) {
  const isChosen = useReactive(() => parts.reason.value.value === reason.key);
  return (
    <>
      <FormRadioOption
        field={parts.reason}
        option={reason.key}
        label={reason.label}
        onChoose={parts.chooseReason}
      />
      {isChosen && (reason.contextOptions || reason.sourcePrompt) && (
        <View style={styles.details}>
          {reason.contextOptions?.map(([key, label]) => (
            <FormListCheckbox key={key} field={parts.context} item={key} label={label} />
          ))}
          {!reason.contextOptions && reason.sourcePrompt && (
            <AppFormTextInput field={parts.source} label={reason.sourcePrompt} multiline />
          )}
        </View>
      )}
    </>
  );
}

function Description({ reason, context, description }: ReportFormParts) {
  const isNeeded = useReactive(
    () => reason.value.value === 'other' || (context.value.value?.includes('other') ?? false),
  );
  return (
    <AppFormTextInput
      field={description}
      label={`Describe your report${isNeeded ? '' : ' (this is optional)'}`}
      multiline
    />
  );
}

const styles = StyleSheet.create({
  column: { padding: space.lg, gap: space.lg },
  details: { paddingLeft: 32, paddingBottom: space.sm },
});
