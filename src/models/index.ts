/*
 * Hands the record classes to the model service and re-exports the public models.
 */
import * as records from './records';
import { provideRecords } from './store/modelService';

provideRecords(records);

export * from './records';
export { findRef, ModelService } from './store/modelService';
export { StoreModel } from './store/storeModel';
