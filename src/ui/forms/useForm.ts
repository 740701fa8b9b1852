import { useEffect, useState } from 'react';
import { useRoute } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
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
  const route = useRoute();
  const { form } = parts;
  useEffect(() => {
    void form.load();
    const follow = () => {
      form.active = rootNavigator.peek().at(-1) === route;
    };
    follow();
    const stop = rootNavigator.addListener(follow);
    return () => {
      stop();
      form.dispose();
    };
  }, [form, route]);
  return parts;
}
