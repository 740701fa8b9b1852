/** White texts that stand on any picture. */
export const onPicture = {
  color: '#ffffff',
  shadow: {
    textShadowColor: 'rgba(0, 0, 0, 0.38)',
    textShadowOffset: { width: 0.5, height: 0.5 },
    textShadowRadius: 1.5,
  },
} as const;

/** The ground of chips and small buttons on pictures. */
export const chipGround = 'rgba(38, 38, 38, 0.5)';
export const chipGroundOnDark = 'rgba(255, 255, 255, 0.12)';
