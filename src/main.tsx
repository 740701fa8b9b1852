import { registerRootComponent } from 'expo';
import { RootApp } from '@/shell/RootApp';
import { startUp } from './startUp';

const started = startUp();

// Phones ask for the root view at once, so it is registered before start-up has ended and waits.
registerRootComponent(() => <RootApp started={started} />);
