import { ScrollView, type ScrollViewProps } from 'react-native';

/** Inputs scroll themselves into view in a browser, see `revealWhenFocused`. */
export const FormScroller = (props: ScrollViewProps) => (
  <ScrollView keyboardShouldPersistTaps="handled" {...props} />
);
