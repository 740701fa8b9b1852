import { defineRoute, type RouteOptions } from '@/routes/defineRoute';
import { pushRoute } from '@/routes/pushRoute';

export const styleGuideRoute = defineRoute('dev/styleguide', {
  toAddress: () => ({}),
});
export const openStyleGuidePage = () => pushRoute(styleGuideRoute);

export const styleGuideButtonsRoute = defineRoute('dev/styleguide/buttons', {
  toAddress: () => ({}),
});
export const openStyleGuideButtonsPage = () => pushRoute(styleGuideButtonsRoute);

export const styleGuideIconsRoute = defineRoute('dev/styleguide/veskicons', {
  toAddress: () => ({}),
});
export const openStyleGuideIconsPage = () => pushRoute(styleGuideIconsRoute);

/** Shows how pages open and close; hands back the number of the page that was closed. */
export const styleGuidePagesRoute = defineRoute<{ number: string }, string>(
  'dev/styleguide/pages',
  {
    toAddress: ({ number }) => ({ number }),
  },
);
export const openStyleGuidePagesPage = (number: number, options?: RouteOptions) =>
  pushRoute(styleGuidePagesRoute, { number: String(number) }, options);

/** A long list of everything that rows are made of; what its scrolling costs is measured on it. */
export const styleGuideListRoute = defineRoute('dev/styleguide/list', { toAddress: () => ({}) });

/** A thread of comments with everything that they are written with; measured too. */
export const styleGuideCommentsRoute = defineRoute('dev/styleguide/comments', {
  toAddress: () => ({}),
});

/** A page whose header folds away over a long grid of posts; measured too. */
export const styleGuideFoldingRoute = defineRoute('dev/styleguide/folding', {
  toAddress: () => ({}),
});
export const openStyleGuideFoldingPage = () => pushRoute(styleGuideFoldingRoute);

/** A long article in the editor; what typing in it costs is measured on it. */
export const styleGuideArticleRoute = defineRoute('dev/styleguide/article', {
  toAddress: () => ({}),
});
export const openStyleGuideArticlePage = () => pushRoute(styleGuideArticleRoute);

const reloadable = { toAddress: () => ({}) };

export const imageTesterRoute = defineRoute('dev/styleguide/image-tester', reloadable);
export const openImageTesterPage = () => pushRoute(imageTesterRoute);

export const configOptionsRoute = defineRoute('dev/config-options', reloadable);
export const openConfigOptionsPage = () => pushRoute(configOptionsRoute);
