import { onLifecycleChange } from '@/platform/lifecycle';
import { rootNavigator } from '@/routes/RouteNavigator';
import { handedBack, untaken, without } from './handedBack';
import { awayId, changeKept, type UnsentPage, unsentPages } from './unsentTexts';

/** From now on, texts outlive an app that the system ends while people are away. */
export function keepTextsWhileAway(): void {
  let earlier: UnsentPage[] = [];
  const keep = ({ isAway }: { isAway: boolean }) => {
    // With ids of their own: those whose pages were taken away meanwhile stay when people are back.
    const pages = isAway ? unsentPages().map((page) => ({ ...page, id: awayId(page.id) })) : [];
    const replaced = [...earlier, ...pages];
    earlier = pages;
    if (replaced.length + handedBack.size === 0) return;
    void changeKept((kept) => [...without(replaced, untaken(kept)), ...pages]);
  };
  onLifecycleChange((state) => keep({ isAway: state !== 'resumed' }));
  // What was sent closes its page, be it that people are away or had to go on with it.
  rootNavigator.addListener(() => keep({ isAway: earlier.length > 0 }));
}
