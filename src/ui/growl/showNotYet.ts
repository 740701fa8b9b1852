import { showGrowlSnackbar } from './showGrowlSnackbar';

/** For what can be tapped already while the feature behind it is still to come. */
export const showNotYet = () =>
  showGrowlSnackbar('error', { message: "This part of Quorvel isn't in the app yet." });
