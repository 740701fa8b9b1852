import { ModalRoute } from '@/routes/AppRoute';
import { closeRoute, pushBuiltRoute } from '@/routes/pushRoute';

/** Runs a task during which nothing can be tapped and nobody can go back. */
export async function runWithBlockingRoute<Value>(task: () => Promise<Value>): Promise<Value> {
  const route = new ModalRoute({ kind: 'overlay', duration: 0 }, () => null);
  route.backRules.push({ applies: () => true, run: () => {} });
  void pushBuiltRoute(route);
  try {
    return await task();
  } finally {
    closeRoute(route);
  }
}
