import { Platform, type ViewProps } from 'react-native';

/**
 * For a button that reads its touches itself: what keys and screen readers do in place of a tap. A
 * browser then tells of a click that no finger or mouse has made, Android of a click on what can
 * take the focus. Without that TalkBack would touch whatever lies in the middle of the button.
 */
export const tapWithoutFinger = (onTap: () => void): ViewProps =>
  Platform.OS === 'web'
    ? ({
        onClick: ({ detail }: { detail: number }) => {
          if (detail === 0) onTap();
        },
      } as object)
    : {
        accessible: true,
        focusable: true,
        onAccessibilityTap: onTap,
        // Those of what lies inside arrive here too.
        onClick: ({ target, currentTarget }) => {
          if (target === currentTarget) onTap();
        },
      };
