/** As `npm run licenses` has found them. Only the page that shows them may import this. */
export { texts as licenseTexts, works as licensedWorks } from '../../../assets/licenses.json';
