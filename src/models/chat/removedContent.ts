/** The content shown instead of the messages of somebody who was thrown out. */
export const removedContent = JSON.stringify({
  version: '1.0.0',
  createdOn: 0,
  context: 'chat-message',
  content: [
    {
      type: 'paragraph',
      attrs: {},
      content: [
        {
          type: 'text',
          attrs: {},
          text: '[removed]',
          content: [],
          marks: [{ type: 'code', attrs: {} }],
        },
      ],
      marks: [],
    },
  ],
  hydration: [],
});
