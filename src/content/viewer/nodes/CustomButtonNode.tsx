import { StyleSheet, View } from 'react-native';
import { CustomButton } from '@/models';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import type { ContentNode } from '../../document/ContentNode';
import type { RenderScope } from '../RenderScope';
import { useHydrated } from '../useHydrated';
import { AppCustomButton } from './AppCustomButton';

interface CustomButtonNodeProps {
  node: ContentNode;
  scope: RenderScope;
}

export function CustomButtonNode({ node, scope }: CustomButtonNodeProps) {
  const { id } = node.attrs;
  return id == null ? null : <HydratedButton id={String(id)} scope={scope} />;
}

function HydratedButton({ id, scope }: { id: string; scope: RenderScope }) {
  const { model, isMissing, hasFailed } = useHydrated(
    scope.hydration,
    'custom-button-id',
    id,
    CustomButton,
  );
  if (model) return <AppCustomButton button={model} />;
  if (!isMissing || hasFailed) return null;
  return (
    <View style={styles.waiting}>
      <CircleProgress size={24} />
    </View>
  );
}

const styles = StyleSheet.create({ waiting: { height: 50, justifyContent: 'center' } });
