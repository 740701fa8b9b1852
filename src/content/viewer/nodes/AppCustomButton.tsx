import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import type { CustomButton } from '@/models';
import { fetchButtonTarget } from '@/services/content/customButtons';
import { AppImage } from '@/ui/image/AppImage';
import { openLink } from '@/ui/links/openLink';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { ConfettiView } from '@/ui/motion/ConfettiView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { Tappable } from '@/ui/touch/Tappable';

const logger = new AppLogger('AppCustomButton');

export async function followCustomButton(button: CustomButton, busy: Ref<boolean>): Promise<void> {
  if (busy.peek()) return;
  busy.set(true);
  try {
    const target = await fetchButtonTarget(button);
    if (target) await openLink(target, { confirm: false });
  } catch (error) {
    logger.severe('Error opening custom button', error, { id: button.id });
  } finally {
    busy.set(false);
  }
}

/** A button that the site has put into a text, with some paper falling behind its label. */
export function AppCustomButton({ button }: { button: Ref<CustomButton> }) {
  const [busy] = useState(() => new Ref(false));
  const { text, imageUrl, isBusy } = useReactive(() => ({
    text: button.value.text,
    imageUrl: button.value.imageUrl,
    isBusy: busy.value,
  }));
  return (
    <Tappable
      aria-label={text || 'Open'}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={() => void followCustomButton(button.peek(), busy)}
      style={styles.card}
    >
      <ConfettiView>
        <View style={styles.row}>
          <View style={styles.picture}>
            <AppImage url={imageUrl} />
          </View>
          <AppText weight={700} size={15} color="#ffffff" style={styles.label}>
            {text}
          </AppText>
        </View>
      </ConfettiView>
      {isBusy && (
        <View style={styles.waiting}>
          <CircleProgress size={24} color="#ffffff" />
        </View>
      )}
    </Tappable>
  );
}

const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxWidth: 400,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: '#222222',
  },
  row: { flexDirection: 'row', alignItems: 'center' },
  picture: { width: 50, height: 50 },
  label: {
    flex: 1,
    paddingHorizontal: 18,
    paddingVertical: space.sm,
    textShadowColor: 'rgba(0, 0, 0, 0.8)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 8,
  },
  waiting: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.26)',
  },
});
