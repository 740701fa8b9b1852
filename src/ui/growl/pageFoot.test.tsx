/*
 * Follows one foot through layout, a sheet pushed over its page, hiding and unmounting, and reads
 * `shownFootHeight` after each step. The route is pushed and also given as context, since a foot
 * counts only while its route is the navigator's current one.
 */
import { fireEvent, render } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { ModalRoute } from '@/routes/AppRoute';
import { RouteContext } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { shownFootHeight, usePageFoot } from './pageFoot';

const Foot = ({ shown = true }) => <View testID="foot" {...usePageFoot(0, shown)} />;

test('growls keep clear of what stands at the foot of the page in view, and only of that', async () => {
  const sheet = (name: string) => new ModalRoute({ kind: 'sheet', name }, () => null);
  const route = sheet('with a foot');
  rootNavigator.push(route);
  const page = (foot: ReactNode) => <RouteContext value={route}>{foot}</RouteContext>;
  const view = await render(page(<Foot />));
  await fireEvent(view.getByTestId('foot'), 'layout', { nativeEvent: { layout: { height: 64 } } });
  expect(shownFootHeight()).toBe(64);

  rootNavigator.push(sheet('without'));
  expect(shownFootHeight()).toBe(0);
  rootNavigator.pop();
  expect(shownFootHeight()).toBe(64);

  await view.rerender(page(<Foot shown={false} />));
  expect(shownFootHeight()).toBe(0);
  // No second layout event is needed: the height outlives the time that the foot was not `shown`.
  await view.rerender(page(<Foot />));
  expect(shownFootHeight()).toBe(64);

  await view.unmount();
  expect(shownFootHeight()).toBe(0);
});
