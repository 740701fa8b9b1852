/** In a browser the address bar is the link, and the navigator reads it. */
export const onAppLink = (_hear: (url: string) => void) => () => {};
