import { useState } from 'react';
import { cssClasses } from '@/ui/theme/cssClasses';
import type { SpokenTurnsProps } from './SpokenTurns';

/**
 * Unseen buttons beside a pager, since screen readers keep the arrow keys that turn it to themselves.
 * Tab passes them by. They stay while the pages change, and so does who reads: the new page, of
 * which a reader is told, comes right after them.
 */
export function SpokenTurns({ what, name, index, count, onTurn }: SpokenTurnsProps) {
  const [isInUse, setInUse] = useState(false);
  const turn = (to: number) => {
    const isThere = to >= 0 && to < count;
    return {
      type: 'button' as const,
      className: css.button,
      tabIndex: -1,
      // Without the focus, which a disabled button loses, the reader would lose the place too.
      'aria-disabled': !isThere,
      onClick() {
        setInUse(true);
        if (isThere) onTurn(to);
      },
    };
  };
  return (
    // A post's own buttons lie above those of its pictures.
    <div className={css.place} style={{ top: what === 'post' ? 0 : SIZE }}>
      <button {...turn(index + 1)} aria-label={`Next ${what}`} />
      <button {...turn(index - 1)} aria-label={`Previous ${what}`} />
      <div aria-live="polite">{isInUse && name}</div>
    </div>
  );
}

/** Programs that go by names press the middle, in whole points. */
const SIZE = 3;

const css = cssClasses({
  place: {
    position: 'absolute',
    zIndex: 1,
    left: 0,
    width: 2 * SIZE,
    height: SIZE,
    overflow: 'hidden',
    opacity: 0,
    contain: 'strict',
  },
  button: { float: 'left', width: SIZE, height: SIZE, padding: 0, border: 0 },
});
