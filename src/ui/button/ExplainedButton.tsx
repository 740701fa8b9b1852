import { useEffect } from 'react';
import { View } from 'react-native';
import { hideTooltip, UNTIL_READ_MS } from '@/ui/touch/tooltip';
import { useTooltip } from '@/ui/touch/useTooltip';
import { AppButton, type AppButtonProps } from './AppButton';

type ExplainedButtonProps = AppButtonProps & {
  /** Why it can't be used at the moment: a tap tells that in place of doing anything. */
  obstacle: string | null;
};

/** A button that says what is missing while it can't be used. */
export function ExplainedButton({ obstacle, ...button }: ExplainedButtonProps) {
  const { anchor, tell } = useTooltip();
  // The explanation no longer holds.
  useEffect(() => (obstacle === null ? undefined : hideTooltip), [obstacle]);
  if (obstacle === null) return <AppButton {...button} />;
  return (
    <View ref={anchor} collapsable={false} style={{ opacity: 0.5 }}>
      <AppButton {...button} onPress={() => tell(obstacle, { shownMs: UNTIL_READ_MS })} />
    </View>
  );
}
