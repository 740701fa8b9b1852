import { View } from 'react-native';
import { User } from '@/models';
import { UserAvatar } from '@/ui/avatar/UserAvatar';
import { showUserSheet } from '@/ui/avatar/userSheet';
import { InlineBox } from '@/ui/text/InlineBox';
import { space } from '@/ui/theme/spacing';
import type { RenderScope } from './RenderScope';
import { useHydrated } from './useHydrated';

/** The picture of who is mentioned, after their name. */
export function MentionChip({ username, scope }: { username: string; scope: RenderScope }) {
  const { model } = useHydrated(scope.hydration, 'username', username, User);
  if (!model) return null;
  const fontSize = scope.style.mentionStyle?.size ?? scope.look.size;
  const side = fontSize + 4;
  return (
    <InlineBox width={side + space.xs} height={side} fontSize={scope.look.size}>
      <View style={{ marginLeft: space.xs }}>
        <UserAvatar
          user={model}
          size={side}
          showFrame={false}
          showMarks={false}
          onPress={() => void showUserSheet(model)}
        />
      </View>
    </InlineBox>
  );
}
