/** "hELLO" becomes "Hello". */
export const capitalize = (text: string): string =>
  text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();

/**
 * "hello WORLD" becomes "Hello World".
 * @public
 */
export const toTitleCase = (text: string): string => text.split(' ').map(capitalize).join(' ');
