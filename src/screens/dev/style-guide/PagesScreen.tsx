import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, TextInput } from 'react-native';
import { requestBack, useBackRule } from '@/routes/back';
import type { Transition } from '@/routes/defineRoute';
import { openStyleGuidePagesPage } from '@/routes/developer';
import { popAppRoute } from '@/routes/pushRoute';

const TRANSITIONS: Transition[] = [
  'topLevel',
  'noTransition',
  'fadeIn',
  'fade',
  'cupertino',
  'native',
  'leftToRight',
  'rightToLeft',
  'leftToRightWithFade',
  'rightToLeftWithFade',
  'downToUp',
  'upToDown',
  'zoom',
  'size',
];

/** Opens itself again with every transition, and can object to being left. */
export function PagesScreen({ number }: { number: string }) {
  const [result, setResult] = useState('nothing yet');
  const [isGuarded, setGuarded] = useState(false);
  useBackRule({
    applies: () => isGuarded,
    run: () => {
      setGuarded(false);
      setResult('a question, since this page was guarded');
    },
  });
  const openNext = async (transition: Transition) => {
    const closed = await openStyleGuidePagesPage(Number(number) + 1, { transition });
    setResult(closed ? `page ${closed}` : 'nothing');
  };
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text role="heading" style={styles.title}>{`Page ${number}`}</Text>
      <Text style={styles.text}>{`Last result: ${result}`}</Text>
      <TextInput aria-label="Draft" placeholder="Draft" style={styles.input} />
      <PlainButton label="Back" onPress={requestBack} />
      <PlainButton label="Close with a result" onPress={() => popAppRoute(number)} />
      <PlainButton label="Guard this page" onPress={() => setGuarded(true)} />
      {TRANSITIONS.map((transition) => (
        <PlainButton key={transition} label={transition} onPress={() => openNext(transition)} />
      ))}
    </ScrollView>
  );
}

const PlainButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} onPress={onPress} style={styles.button}>
    <Text style={styles.text}>{label}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: '#111111' },
  content: { padding: 12, gap: 8 },
  title: { color: '#ffffff', fontSize: 24, fontWeight: '700' },
  text: { color: '#ffffff', fontSize: 15 },
  input: { padding: 12, borderRadius: 6, backgroundColor: '#333333', color: '#ffffff' },
  button: { padding: 12, borderRadius: 6, backgroundColor: '#333333' },
});
