import type { ApiCall } from './call.ts';
import type { JsonMap } from './requests.ts';

/** Answers a request that names the values it wants under "_fields"; others are left out. */
export function askedFields(
  call: ApiCall,
  readers: Record<string, (wanted: unknown) => unknown>,
): JsonMap {
  const asked = (call.body._fields ?? {}) as JsonMap;
  const answer: JsonMap = {};
  for (const [name, wanted] of Object.entries(asked)) {
    const reader = Object.hasOwn(readers, name) ? readers[name] : undefined;
    if (wanted && reader) answer[name] = reader(wanted);
  }
  return answer;
}
