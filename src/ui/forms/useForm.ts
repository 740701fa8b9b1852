import { useEffect, useState } from 'react';
import { useCloser, useIsOnTop, useRoute } from '@/routes/back';
import type { AppForm } from './AppForm';

/**
 * The form of a screen with its fields: made once, loaded when the screen stands, and disposed of
 * with it.
 *
 *     const { form, name } = useForm(() => {
 *       const form = new AppForm({ submitUrl: '/web/save' });
 *       return { form, name: form.field<string>('name') };
 *     });
 */
export function useForm<Parts extends { form: AppForm }>(make: () => Parts): Parts {
  const [parts] = useState(make);
  const { form } = parts;
  const route = useRoute();
  form.close = useCloser();
  form.isOnTop = useIsOnTop();
  useEffect(() => {
    const readUnsent = () => form.unsent;
    route.unsent.add(readUnsent);
    void form.load(route.written);
    return () => {
      route.unsent.delete(readUnsent);
      form.dispose();
    };
  }, [form, route]);
  return parts;
}
