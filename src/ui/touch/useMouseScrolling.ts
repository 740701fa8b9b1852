/** Only browsers have a mouse. */
export function useMouseScrolling(): void {}
