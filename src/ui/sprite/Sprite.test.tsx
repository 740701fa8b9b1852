/*
 * Moves a sprite from its first frame to its second by setting the player's slot by hand, and
 * checks that only the opacity around the pictures changes.
 */
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Sprite } from './Sprite';
import { SpritePlayer } from './SpritePlayer';

test('a frame is shown and hidden by the view around its picture, which iPhones would read again', async () => {
  const sequence = { frames: ['one', 'two', 'three'].map((uri) => ({ uri })), fps: 6 };
  const player = new SpritePlayer([sequence]);
  await render(<Sprite sequence={sequence} player={player} size={20} />);
  const pictures = () =>
    screen.container.queryAll(({ type }) => type === 'ViewManagerAdapter_ExpoImage');
  // Opacity is read from the parent of each picture, because that is the view which `Sprite`
  // restyles.
  const shown = () =>
    pictures().map(({ parent }) => StyleSheet.flatten(parent?.props.style).opacity);
  // Kept from before the change, to show that the pictures' own props come out equal after it.
  const before = pictures().map(({ props }) => props);
  expect(shown()).toEqual([1, 0, 0]);
  await act(async () => player.slot.set(1));
  expect(shown()).toEqual([0, 1, 0]);
  expect(pictures().map(({ props }) => props)).toEqual(before);
});
