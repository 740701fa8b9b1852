const nothing = {};

/** Browsers give a new page the focus as a whole. */
export const usePageHeading = (): object => nothing;
