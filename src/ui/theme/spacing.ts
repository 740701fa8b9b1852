/** Distances sit on a grid of 4. `md` is the standard padding of boxes and pages. */
export const space = { xxs: 2, xs: 4, sm: 8, md: 12, lg: 16, xl: 24, xxl: 32 } as const;

/** Buttons and tags, cards and dialogs, and the pill form of chips. */
export const radius = { sm: 6, md: 12, pill: 100 } as const;
