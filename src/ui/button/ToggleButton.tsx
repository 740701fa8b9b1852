import { useState } from 'react';
import { showErrorGrowl } from '@/core/errors';
import { AppButton, type AppButtonProps } from './AppButton';

type ToggleButtonProps = Omit<AppButtonProps, 'icon' | 'loading' | 'onPress'> & {
  isOn: boolean;
  /** Turns it on or off; what fails is told to the user. */
  toggle: () => Promise<unknown>;
};

/** Follow and unfollow, join and leave: busy until the site has answered. */
export function ToggleButton({ isOn, toggle, ...button }: ToggleButtonProps) {
  const [busy, setBusy] = useState(false);
  const press = async () => {
    setBusy(true);
    await toggle().catch((error) => showErrorGrowl(error));
    setBusy(false);
  };
  return (
    <AppButton
      variant="outline"
      primary={!isOn}
      {...(button as AppButtonProps)}
      icon={isOn ? 'check' : undefined}
      loading={busy}
      onPress={() => void press()}
    />
  );
}
