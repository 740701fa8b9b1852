import type { ViewElement } from './watchInWindow';

const hearers = new WeakMap<Element, (isInWindow: boolean) => void>();

/** A view that ends where the window begins would count as inside it. */
const rootMargin = '-1px';

const observer = new IntersectionObserver(
  (entries) => {
    for (const { target, isIntersecting } of entries) hearers.get(target)?.(isIntersecting);
  },
  { rootMargin },
);

export function watchInWindow(view: ViewElement, hear: (isInWindow: boolean) => void): () => void {
  const element = view as unknown as Element;
  hearers.set(element, hear);
  observer.observe(element);
  return () => observer.unobserve(element);
}
