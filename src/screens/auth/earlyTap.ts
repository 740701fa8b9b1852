/** On phones nothing can be tapped before the app is there. */
export function repeatEarlyTap(): void {}
