/*
 * Draws the same cell for browsers, as a plain button. Pointer events feed one recognizer that all
 * cells share, and clicks either pick the emoji or explain the lock. Tooltips are placed by the
 * cell's rectangle, measured when they are asked for.
 */
import type { PointerEvent } from 'react';
import { AppIcon } from '@/ui/icons/AppIcon';
import { tryAgainOnline } from '@/ui/image/tryAgainOnline';
import { useImageSource } from '@/ui/image/useImageSource';
import { cssClasses } from '@/ui/theme/cssClasses';
import { HoldRecognizer, isMenuKey } from '@/ui/touch/HoldRecognizer';
import { isMeant } from '@/ui/touch/secondTap';
import { showTooltip } from '@/ui/touch/tooltip';
import { type EmojiPickerCellProps, LOCKED, writtenAs } from './emojiCell';

/** Only one cell is held at a time. */
const hold = new HoldRecognizer();

const pointOf = ({ clientX: x, clientY: y }: PointerEvent) => ({ x, y });

const tell = (message: string, cell: Element) =>
  showTooltip(message, cell.getBoundingClientRect().toJSON());

/**
 * An emoji to pick; a hold tells how it is written. Bare elements, since the picker brings six cells
 * in every frame while it scrolls.
 */
export function EmojiPickerCell(props: EmojiPickerCellProps) {
  const { emoji, locked = false, explainsLock = true, onSelect } = props;
  const written = writtenAs(emoji);
  const startHold = (event: PointerEvent<HTMLElement>) => {
    // The cell is kept now, because React clears currentTarget once the handler is over and the
    // hold comes later.
    const { currentTarget: cell } = event;
    // The shared recognizer still has the callback of the cell pressed before, so it is replaced
    // before the new press is reported.
    hold.onHold = () => {
      if (!locked) tell(written, cell);
    };
    hold.down(pointOf(event));
  };
  return (
    <button
      type="button"
      aria-label={locked ? `${written}, locked` : written}
      onPointerDown={startHold}
      onPointerMove={(event) => hold.move(pointOf(event))}
      onPointerUp={hold.reset}
      onPointerCancel={hold.reset}
      onContextMenu={(event) => {
        // A long press or right click would otherwise open the browser's own menu over the picker.
        event.preventDefault();
        if (isMenuKey(event.nativeEvent) && !locked) tell(written, event.currentTarget);
      }}
      onClick={(event) => {
        // This stands before both branches, so a click that isn't meant neither picks nor
        // explains.
        if (!isMeant(event, written)) return;
        if (!locked) onSelect();
        else if (explainsLock) tell(LOCKED, event.currentTarget);
      }}
      className={classes.cell}
    >
      {emoji && !locked ? (
        <Picture url={emoji.imgUrl} />
      ) : (
        <AppIcon name={emoji ? 'lock' : 'help-circle'} size={20} color="muted" />
      )}
    </button>
  );
}

/**
 * The alt text is empty because the button's label already names the emoji; a second name would be
 * read out too.
 */
const Picture = ({ url }: { url: string }) => (
  <img
    ref={useImageSource(url)}
    alt=""
    decoding="async"
    draggable={false}
    className={classes.picture}
    onError={tryAgainOnline}
  />
);

/**
 * A button counts its padding in its width, so 56 less 4 on both sides leaves the 48 of the
 * picture.
 */
const classes = cssClasses({
  cell: {
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    width: 56,
    height: 56,
    padding: 4,
    border: 0,
    background: 'none',
    cursor: 'pointer',
    userSelect: 'none',
    WebkitTouchCallout: 'none',
  },
  picture: { width: 48, height: 48, objectFit: 'contain' },
});
