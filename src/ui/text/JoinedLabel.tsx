/*
 * Draws a date, already formatted by the caller, after "Joined".
 */
import { AppText } from './AppText';

export const JoinedLabel = ({ date }: { date: string }) => (
  <AppText variant="bodySmall" color="fgMuted">
    {`Joined ${date}`}
  </AppText>
);
