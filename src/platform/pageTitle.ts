/** Phones show no title of what is open. */
export function setPageTitle(_title: string): void {}
