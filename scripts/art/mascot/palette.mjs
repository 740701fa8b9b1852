// One palette, one outline, one light (from the upper left) for everything that is drawn.
export const ink = '#1d1533';
export const outline = 5;

export const fur = { light: '#b39bff', base: '#8f6cff', shade: '#6c48e0' };
const belly = { base: '#dccfff', shade: '#b9a5f2' };
export const lime = { light: '#f0ff9e', base: '#ccff00', shade: '#93cc00' };
export const pink = { light: '#ff86a8', base: '#f11a5c', shade: '#b80f46' };
export const teal = { light: '#7ff0d2', base: '#3cc9a7', shade: '#2f7f6f' };
export const gold = { light: '#ffe99a', base: '#ffc531', shade: '#d98a14' };
export const steel = { light: '#eef0fa', base: '#b9bdd6', shade: '#7b7fa3' };
export const night = { light: '#5a4b8c', base: '#3a2d66', shade: '#281e4a' };
export const wood = { light: '#e0a06a', base: '#b8713f', shade: '#864a28' };

/** The colors of a creature: its fur, the inside of its ears, its belly, the ball on its stick. */
export const coats = {
  vesk: { fur, ear: pink.light, belly: belly.base, ball: lime },
  mint: {
    fur: { light: '#b5fbe6', base: '#4fd6b4', shade: '#2a9c86' },
    ear: '#ffd0a8',
    belly: '#d9fff3',
    ball: pink,
  },
};

export const paper = '#fffaf0';
export const white = '#ffffff';
