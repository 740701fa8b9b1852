import { CircleProgress } from './CircleProgress';
export const LoadingMascot = () => <CircleProgress />;
