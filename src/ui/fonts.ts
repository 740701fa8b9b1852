/** On phones the fonts are part of the app's own package (`expo-font` in app.json). */
export const fontNamed = (name: string): string => name;
