import { AndroidImportance, setNotificationChannelAsync } from 'expo-notifications';

export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  importance: 'max' | 'default';
  /** Neither a sound nor a vibration. */
  silent?: boolean;
}

const IMPORTANCE = { max: AndroidImportance.MAX, default: AndroidImportance.DEFAULT };

/** Where the system sorts notifications by channel, people can switch each of them off. */
export async function createNotificationChannel(channel: NotificationChannel): Promise<void> {
  const { id, name, description, importance, silent = false } = channel;
  await setNotificationChannelAsync(id, {
    name,
    description: description || null,
    importance: IMPORTANCE[importance],
    sound: silent ? null : 'default',
    enableVibrate: !silent,
    enableLights: false,
    showBadge: true,
  });
}
