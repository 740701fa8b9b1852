/** Buttons that the site's own people put into posts; where they lead is decided at the tap. */
export const customButtons: Record<
  string,
  { text: string; figure: string; target: string } | undefined
> = {
  'jam-27': { text: 'Take part in Tiny Jam 27', figure: 'flame', target: '/c/game-jams' },
  frogs: { text: 'To the frogs', figure: 'frog', target: '/c/frogs' },
};
