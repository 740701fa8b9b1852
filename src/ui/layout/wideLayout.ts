import { type ScreenSize, screenLogicalSize, useScreenSize } from './screenSize';

const isWide = ({ width }: ScreenSize) => width > 550;

/** @public */
export const isWideLayout = (): boolean => isWide(screenLogicalSize());

/** The same, followed. */
export const useIsWideLayout = (): boolean => isWide(useScreenSize());
