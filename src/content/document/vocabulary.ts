export const markTypes = ['strong', 'em', 'code', 'link', 'strike', 'mention', 'tag'] as const;
export type ContentMarkObjectType = (typeof markTypes)[number];

/** Where a document lives, which decides what its editor offers and says. */
export const contentContexts = [
  'emberlit-post-lead',
  'emberlit-post-article',
  'emberlit-post-comment',
  'game-description',
  'game-comment',
  'user-comment',
  'user-bio',
  'forum-post',
  'community-description',
  'community-channel-description',
  'chat-message',
  'quest-stage-description',
  'supporter-message',
] as const;
export type ContentContext = (typeof contentContexts)[number];

export const capabilityTypes = [
  'text-bold',
  'text-italics',
  'text-link',
  'text-code',
  'text-strike',
  'custom-link',
  'media',
  'embed-video',
  'embed-music',
  'embed-model',
  'code-block',
  'blockquote',
  'emoji',
  'list',
  'hr',
  'spoiler',
  'tag',
  'heading',
  'mention',
  'gif',
  'sticker',
] as const;
export type ContextCapabilityType = (typeof capabilityTypes)[number];

/** The tools that an editor offers, in this order. */
export type ContentCapabilities = readonly ContextCapabilityType[];

export const defaultCapabilities: ContentCapabilities = [
  'text-bold',
  'text-italics',
  'text-link',
  'text-code',
  'text-strike',
  'media',
  'code-block',
  'blockquote',
  'emoji',
  'list',
  'spoiler',
  'tag',
  'mention',
  'gif',
  'sticker',
];

export const hydrationTypes = [
  'media-item-id',
  'username',
  'soundcloud-track-url',
  'soundcloud-track-id',
  'sticker-id',
  'chat-invite',
  'emoji-id',
  'custom-button-id',
] as const;
export type ContentHydrationType = (typeof hydrationTypes)[number];

/** Narrows a text from outside to one of the words above. */
export function isOneOf<T extends string>(words: readonly T[], value: unknown): value is T {
  return (words as readonly unknown[]).includes(value);
}

/** The capabilities that a list from the site names; those that the app doesn't know are skipped. */
export const capabilitiesFromList = (list: readonly unknown[]): ContextCapabilityType[] =>
  list.filter((entry) => isOneOf(capabilityTypes, entry));

interface EditorTexts {
  title: string;
  placeholder: string;
  clear: string;
}

const COMMENT: EditorTexts = {
  title: 'Comment',
  placeholder: 'Write a comment...',
  clear: 'Remove Comment',
};

const EDITOR_TEXTS: Partial<Record<ContentContext, EditorTexts>> = {
  'emberlit-post-article': {
    title: 'Post Article',
    placeholder: 'Write your article here...',
    clear: 'Remove Article',
  },
  'emberlit-post-comment': COMMENT,
  'game-comment': COMMENT,
  'user-comment': {
    title: 'Shout',
    placeholder: 'Write a shout...',
    clear: 'Remove Shout',
  },
  'user-bio': {
    title: 'Edit Bio',
    placeholder: 'Tell us all about yourself!',
    clear: 'Clear Bio',
  },
  'community-description': {
    title: 'Community Description',
    placeholder: 'Let everyone know what this community is about...',
    clear: 'Clear Community Description',
  },
};

export function editorTextsFor(context: ContentContext): EditorTexts {
  const texts = EDITOR_TEXTS[context];
  if (!texts) throw new Error(`Unsupported context: ${context}`);
  return texts;
}
