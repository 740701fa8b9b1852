import { View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { User } from '@/models';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { UserAvatar } from './UserAvatar';

interface AvatarRowProps {
  users: readonly Ref<User>[];
  size: number;
  /** From the start of one to the start of the next; less than `size` lets them overlap. */
  step: number;
}

/** Small faces side by side, the first on top. */
export function AvatarRow({ users, size, step }: AvatarRowProps) {
  const { background } = usePalette();
  return (
    <View style={{ width: (users.length - 1) * step + size, height: size }}>
      {users.map((user, index) => (
        <View
          key={user.peek().id}
          style={{
            position: 'absolute',
            left: index * step,
            zIndex: users.length - index,
            borderRadius: size / 2,
            // A thin rim keeps one face apart from the next.
            boxShadow: step < size ? `0 0 0 1px ${background}` : undefined,
          }}
        >
          <UserAvatar user={user} size={size} showMarks={false} showFrame={false} />
        </View>
      ))}
    </View>
  );
}
