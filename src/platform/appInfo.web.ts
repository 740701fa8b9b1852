/** The bundler puts the app's settings in place of this name, as a text. */
const { version = '0.0.0' } = JSON.parse(process.env.APP_MANIFEST ?? '{}');

export const appVersion: string = version;
