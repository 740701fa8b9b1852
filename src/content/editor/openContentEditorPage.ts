import { defineRoute } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';
import type { FormField } from '@/ui/forms/FormField';
import type { ContentDocument } from '../document/ContentDocument';
import type { ContentEditorController, ContentEditorPageArgs } from './ContentEditorController';

interface ContentEditorArgs {
  /** Always holds a document, which says what kind of text it is. */
  field: FormField<ContentDocument>;
  editor: ContentEditorController;
  modelData: ContentEditorPageArgs;
  /** How long the text may be. */
  limit: number;
}
export const contentEditorRoute = defineRoute<ContentEditorArgs>('do-content-editor');
/** A page for a text that is too long for the form around it. */
export const openContentEditorPage = (args: ContentEditorArgs) =>
  pushRoute(contentEditorRoute, args);
