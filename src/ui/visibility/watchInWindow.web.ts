import type { ViewElement } from './watchInWindow';

const listeners = new WeakMap<Element, (isInWindow: boolean) => void>();

/** A view that ends where the window begins would count as inside it. */
const rootMargin = '-1px';

const observer = new IntersectionObserver(
  (entries) => {
    for (const { target, isIntersecting } of entries) listeners.get(target)?.(isIntersecting);
  },
  { rootMargin },
);

export function watchInWindow(
  view: ViewElement,
  listener: (isInWindow: boolean) => void,
): () => void {
  const element = view as unknown as Element;
  listeners.set(element, listener);
  observer.observe(element);
  return () => observer.unobserve(element);
}
