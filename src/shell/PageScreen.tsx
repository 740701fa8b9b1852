import { type ComponentType, useEffect, useState } from 'react';
import { AppLogger } from '@/core/logger';
import type { AppPageRoute } from '@/routes/AppRoute';
import { findScreenLoader } from './screenTable';
import { UnbuiltScreen } from './UnbuiltScreen';

type Screen = ComponentType<object>;

const logger = new AppLogger('Screens');
const loaded = new Map<string, Screen>();

async function loadScreen(name: string): Promise<Screen> {
  const load = findScreenLoader(name);
  const screen = load ? ((await load()) as Screen) : () => <UnbuiltScreen name={name} />;
  loaded.set(name, screen);
  return screen;
}

/** Shows the screen of a page, after fetching its code the first time. */
export function PageScreen({ route }: { route: AppPageRoute }) {
  const [Screen, setScreen] = useState<Screen | null>(() => loaded.get(route.name) ?? null);
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    if (Screen || failed) return;
    let wanted = true;
    loadScreen(route.name).then(
      (screen) => wanted && setScreen(() => screen),
      (error) => {
        logger.severe('Failed to load a screen', error, { name: route.name });
        if (wanted) setFailed(true);
      },
    );
    return () => {
      wanted = false;
    };
  }, [Screen, failed, route.name]);
  if (!Screen) return null;
  return <Screen {...(route.args as object)} />;
}
