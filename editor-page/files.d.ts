/** Fonts stand in the page as addresses with everything inside. */
declare module '*.woff2' {
  const address: string;
  export default address;
}
