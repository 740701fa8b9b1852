/*
 * Stacks a heading, the form that changes a channel's wide picture and a note on its shape. It
 * keeps no state and only passes the channel on to `WideImageForm`.
 */
import { StyleSheet, View } from 'react-native';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { type AnyChannel, WideImageForm } from './WideImageForm';

/** The picture behind a channel's name, on the page that edits the channel. */
export const ChannelBackgroundSection = ({ channel }: { channel: AnyChannel }) => (
  <View style={styles.column}>
    <SectionHeader title="Background Image" />
    <WideImageForm channel={channel} />
    <AppText color="fgMuted" weight={700}>
      Images are cropped to a ratio of 3.8 ÷ 1.
    </AppText>
  </View>
);

const styles = StyleSheet.create({ column: { gap: space.md } });
