import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PostAllowComments } from '@/models/post';
import { useCloser } from '@/routes/back';
import { AppButton } from '@/ui/button/AppButton';
import type { FormField } from '@/ui/forms/FormField';
import { FormSelect } from '@/ui/forms/inputs/choices';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { SwitchRow } from '@/ui/forms/inputs/SwitchRow';
import { useDiscardQuestion } from '@/ui/forms/useDiscardQuestion';
import { DisabledDim } from '@/ui/layout/DisabledDim';
import { PageFrame } from '@/ui/layout/PageFrame';
import { space } from '@/ui/theme/spacing';

const { disabled, enabled, friends } = PostAllowComments;

/** The page to choose who may comment on the post. */
export function PostExtrasScreen({ field }: { field: FormField<PostAllowComments> }) {
  const saved = field.value.peek() ?? enabled;
  const [working, setWorking] = useState(saved);
  const close = useCloser();
  useDiscardQuestion({ applies: () => working !== saved });
  const save = () => {
    field.edit(working);
    close();
  };
  return (
    <PageFrame
      title="More Options"
      actions={
        working !== saved && <AppButton label="Save" variant="solid" primary onPress={save} />
      }
    >
      <View style={styles.column}>
        <CommentPermissionControl value={working} onChange={setWorking} />
      </View>
    </PageFrame>
  );
}

interface CommentPermissionControlProps {
  value: PostAllowComments;
  onChange: (value: PostAllowComments) => void;
}

function CommentPermissionControl({ value, onChange }: CommentPermissionControlProps) {
  const isOn = value !== disabled;
  return (
    <>
      <SwitchRow
        label="Enable comments?"
        isOn={isOn}
        onChange={(on) => onChange(on ? enabled : disabled)}
      />
      <DisabledDim disabled={!isOn}>
        <FormFieldGroup label="Who can comment?">
          <FormSelect
            value={isOn ? value : null}
            onSelect={onChange}
            options={[
              { label: 'Everyone', value: enabled },
              { label: 'Friends only', value: friends },
            ]}
          />
        </FormFieldGroup>
      </DisabledDim>
    </>
  );
}

const styles = StyleSheet.create({ column: { padding: space.lg, gap: space.lg } });
