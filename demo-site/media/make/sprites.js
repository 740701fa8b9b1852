/*
 * Turns small text drawings into canvases, either as bare 16 by 16 pixel art or as a sticker with
 * a white rim and a shadow. Each character of a drawing picks a color from `colours`, and `pixels`
 * hands `sprite` the finished rows to paint cell by cell. `stickerArt` passes its options on to
 * `sprite`, builds the rim from copies of the result and enlarges both in one last step. A new
 * figure needs only an entry in one of the two tables, since `spriteNames` is read from their
 * keys.
 */
import { canvas } from './kit.js';

// Small pixel figures, written as text. A sprite of eight columns is mirrored to sixteen.

const colours = {
  '.': null,
  k: '#1b1230', // outline
  w: '#ffffff',
  W: '#d5dbec',
  g: '#8b93ad',
  G: '#565d78',
  r: '#e8455a',
  R: '#a82a4a',
  o: '#ff9a3d',
  O: '#d9662b',
  y: '#ffdf5c',
  Y: '#e8a93a',
  l: '#9fe05a',
  L: '#4fa84a',
  D: '#2b6b4a',
  b: '#5cc8ff',
  B: '#3a7bd9',
  n: '#2a3f8f',
  p: '#c78bff',
  P: '#7c4fd1',
  m: '#ff8fc7',
  M: '#d9549a',
  s: '#ffd2a8',
  S: '#d99a70',
  t: '#a8683f',
  T: '#6b3f2e',
};

/**
 * Left halves, sixteen rows of eight characters. The last column lands next to the middle, so the
 * slime's row `.....kkk` becomes `.....kkkkkk.....`. Whatever is drawn here shows on both sides; a
 * lopsided figure belongs in `wholes`.
 */
const drawings = {
  slime: `
........
........
........
.....kkk
...kklll
..kllwwl
.klwwlll
.klwllll
klllkkll
klllkwll
klllkkll
kllllllk
kLllmlll
kLLlllll
.kLLLLLL
..kkkkkk`,
  ghost: `
........
.....kkk
...kkwww
..kwwwww
..kwwwww
.kwwwwww
.kwwkkww
.kwwkkww
.kwwkkww
.kwmmwww
.kwwwwkk
.kWwwwkk
.kWWwwww
.kWWWkWW
.kWkk.kW
..k....k`,
  mushroom: `
........
.....kkk
...kkrrr
..krrrww
.krwwrww
.krwwrrr
krrrrrrr
krwrrrrw
krrrrrww
.kRRRRRR
..kkksss
....ksks
....ksks
....ksss
....kSSS
.....kkk`,
  cat: `
........
..kk....
..kok...
..komk..
..koookk
.koooooo
.koooooo
.kookkoo
.kookwoo
.kooooom
.kowwook
..kowwww
..kooooo
.koOoooo
.koOowoo
..kkkwkk`,
  frog: `
........
..kkk...
.klllk..
.klwkk..
.klwklkk
.kllllll
klllllll
klllllll
klkkkkkk
klllllll
.kLyyyyy
.kLyyyyy
kllkyyyy
klllkyyy
kLLLkLLL
.kkk.kkk`,
  robot: `
.......k
......kr
.......k
..kkkkkk
.kWWWWWW
.kWnnnnn
.kWnbbnn
kkWnbbnn
kgWnnnnn
kkWWWWWW
..kkkkkk
..kggggg
.kgkgryg
.kgkgggg
..k.kGGk
....kkkk`,
  skull: `
........
.....kkk
...kkwww
..kwwwww
.kwwwwww
.kwwwwww
.kwkkkww
.kwkrkww
.kwkkkww
.kWwwwkk
..kWwwww
...kWkwk
...kwkwk
...kWkWk
....kkkk
........`,
  heart: `
........
........
..kkkk..
.krrrrk.
krwwrrrk
krwrrrrr
krrrrrrr
krrrrrrr
kRrrrrrr
.kRrrrrr
..kRrrrr
...kRrrr
....kRrr
.....kRr
......kR
.......k`,
  star: `
.......k
......ky
......ky
.....kyy
.....kyy
kkkkkkyy
kyyywyyy
.kyywyyy
..kyyyyy
...kyyyy
...kyyyy
..kYyyyy
..kYyyYY
.kYyYYkk
.kYYkk..
..kk....`,
  crown: `
........
.......k
......ky
kk....ky
kyk..kyy
kyyk.kyy
kywykyyy
kywyyyyy
kyyyyyrr
kyyyyyrr
kYyyyyyy
kYbYYyrr
kYYYYYYY
kkkkkkkk
........
........`,
  potion: `
........
.....kkk
.....ktt
.....kkk
......kW
......kW
.....kkW
....kWww
...kWwpp
..kWwppp
..kWpppp
..kWppmp
..kPpppp
..kPPppp
...kPPPP
....kkkk`,
  cartridge: `
........
.kkkkkkk
.kgggggg
.kgGGGGG
.kgkkkkk
.kgkyyyy
.kgkyoyo
.kgkooro
.kgkrrrr
.kgkkkkk
.kgggggg
.kggGgGg
.kggGgGg
.kkkkkkk
..kYkYkY
..kkkkkk`,
  chest: `
........
........
..kkkkkk
.ktttttt
kttTtttt
kttTttkk
kkkkkkky
kYYYYYky
kkkkkkky
kttTttkk
kttTtttt
kttTtttt
kTTTTTTT
kkkkkkkk
........
........`,
  bee: `
....k...
.....k..
......k.
....kkkk
..kkyyyy
kkkyyyyy
wwkykkyy
wwkykwyy
Wwkymmyk
.kkkkkkk
..kyyyyy
..kkkkkk
..kYyyyy
...kkkkk
....kYYY
.....kkk`,
  hero: `
........
.....kkk
....kPPP
...kPPPP
...kPkkk
...kksss
...kskss
...kskss
....ksss
...kkyyy
..kyyPPP
..kskPPP
..kkkPPP
....kTTk
....kTTk
....kkkk`,
};

/**
 * Full-width figures, sixteen rows of sixteen characters, painted as written. A name that stood
 * here and in `drawings` would use this version, because `pixels` looks here first.
 */
const wholes = {
  moon: `
................
.....kkkkk......
...kkyyyyyk.....
..kyyyyykk......
..kyyyyk........
.kyyyyk.........
.kyyyyk.........
.kyyykyk........
.kyyyyyk........
.kYyyyyyk....k..
..kYyyyyykkkkyk.
..kYYyyyyyyyyyk.
...kYYYyyyyyyk..
....kkYYYYYkk...
......kkkkk.....
................`,
  sword: `
.............kkk
............kwWk
...........kwWgk
..........kwWgk.
.........kwWgk..
........kwWgk...
.......kwWgk....
......kwWgk.....
.kk..kwWgk......
.kYkkwWgk.......
..kYYkgk........
...kYYk.........
..kTkYYk........
.kTk.kkYk.......
kRk....kk.......
kk..............`,
  fish: `
................
................
......kkkk......
....kkoooOkk....
...kooooooook.kk
..koowwoooyookok
.koowkkwooyooook
.koowkkwooyooook
.kooowwoooyookok
..koooooooooOkkk
...kOooooooOk...
....kkOOOOkk....
......kkkk......
................
................
................`,
  snail: `
................
................
....kkkkk....k.k
..kkmmmmmkk..klk
.kmmMMMMMmmk.klk
.kmMMmmmMMmk.klk
kmmMmmMmmMmmkllk
kmmMmMMMmMmmklwk
kmmMmMmmmMmmklkl
kmmMMmmMMMmkklll
.kmmMMMMmmmklllk
.kkkmmmmmkklllk.
klllkkkkkllllLk.
kLLLLLLLLLLLLk..
.kkkkkkkkkkkk...
................`,
  coffee: `
....W...W.......
.....W...W......
....W...W.......
................
..kkkkkkkkkk....
.kttttttttttkk..
.kwkkkkkkkkwkwk.
.kwwwwwwwwwwkkwk
.kwwwrwwrwwwk.kk
.kwwrrrrrrwwk.kk
.kwwwrrrrwwwkkwk
.kWwwwrrwwwwkwk.
.kWWwwwwwwwwkk..
..kWWWWWWWWk....
...kkkkkkkk.....
................`,
  flame: `
.......k........
......kok.......
......kook......
.....koook.k....
....kooook.kk...
....koooookok...
...kooroooook...
..koorryroooook.
..kooryyyrooook.
.kooryyyyyroook.
.koryywyyyyrook.
.koryywwyyyrook.
.kooryywwyyrook.
..koorywwyrook..
...kkorrrrokk...
.....kkkkkk.....`,
  bomb: `
...........ky...
..........koyk..
.........kTkk...
........kTk.....
.....kkkkk......
...kkGGGGGkk....
..kGGGGGGGGGk...
..kGwwGGGGGGk...
.kGGwGGGGGGGGk..
.kGGGGGGGGGGGk..
.kGGGGGGGGGGGk..
.kGGGGGGGGGGGk..
..kGGGGGGGGGk...
..knGGGGGGGnk...
...kknnnnnkk....
.....kkkkk......`,
  key: `
................
...kkkk.........
..kyyyyk........
.kyykkyyk.......
.kyk..kyk.......
.kyk..kyk.......
.kyykkyyk.......
..kyyyyyyk......
...kkkkyyyk.....
.......kyyyk....
........kyyyk...
.......kyykyyk..
.......kYk.kyyk.
........k.kyykk.
..........kYk...
...........k....`,
  pad: `
................
................
................
...kkkk..kkkk...
..kPPPPkkPPPPk..
.kPPPPPPPPPPPPk.
.kPPwPPPPPPyPPk.
kPPwwwPPPPrPbPPk
kPPPwPPwwPPlPPPk
kPPPPPPPPPPPPPPk
kPPPkkkkkkkkPPPk
kPPk........kPPk
.kk..........kk.
................
................
................`,
};

/**
 * `trim` drops the line break after the opening backtick, which would otherwise push the figure
 * down by one row. Blank rows at the top or bottom must therefore be written as dots.
 */
const rows = (text) => text.trim().split('\n');

export const spriteNames = [...Object.keys(drawings), ...Object.keys(wholes)];

/**
 * Gives sixteen characters per row whichever table the name comes from. An unknown name reaches
 * `rows` as undefined and throws.
 */
function pixels(name) {
  if (wholes[name]) return rows(wholes[name]);
  return rows(drawings[name]).map((row) => row + [...row].reverse().join(''));
}

/** The figure at one pixel per cell; `hue` turns its colors for variety. */
export function sprite(name, { hue = 0 } = {}) {
  const made = canvas(16, 16);
  const ctx = made.getContext('2d');
  // The filter acts on each fill as it is drawn, so it has to be set before the loop. White stays
  // white under a hue rotation, while the colored cells shift.
  ctx.filter = hue ? `hue-rotate(${hue}deg)` : 'none';
  pixels(name).forEach((row, y) => {
    [...row].forEach((char, x) => {
      // A dot maps to null and an unlisted character to undefined; both leave the cell
      // transparent, and `stickerArt` needs that transparency to find the shape.
      if (!colours[char]) return;
      ctx.fillStyle = colours[char];
      ctx.fillRect(x, y, 1, 1);
    });
  });
  return made;
}

/** The figure cut out like a sticker: a white rim that follows its shape, and a soft shadow. */
export function stickerArt(name, size, options) {
  // Sixteen cells plus two on each side make twenty, just enough for a rim two cells wide.
  const small = canvas(20, 20);
  const ctx = small.getContext('2d');
  const figure = sprite(name, options);
  const rim = canvas(20, 20);
  const rimCtx = rim.getContext('2d');
  for (let dx = -2; dx <= 2; dx++) {
    for (let dy = -2; dy <= 2; dy++) {
      // Stamps the figure at every offset but the four corners of the 5 by 5 square: (2, 1) gives
      // 5 and counts, (2, 2) gives 8 and does not. That rounds the rim.
      if (dx * dx + dy * dy <= 5) rimCtx.drawImage(figure, 2 + dx, 2 + dy);
    }
  }
  // `source-in` keeps new paint only where the stamps left something, so the fill turns the
  // colored copies white and leaves the surroundings clear.
  rimCtx.globalCompositeOperation = 'source-in';
  rimCtx.fillStyle = '#ffffff';
  rimCtx.fillRect(0, 0, 20, 20);
  // The rim goes first, or it would cover the figure.
  ctx.drawImage(rim, 0, 0);
  ctx.drawImage(figure, 2, 2);
  const big = canvas(size, size);
  const out = big.getContext('2d');
  // With smoothing on, the enlargement would blur the hard edges of the pixels.
  out.imageSmoothingEnabled = false;
  out.shadowColor = 'rgba(20,8,40,0.35)';
  out.shadowBlur = size * 0.03;
  out.shadowOffsetY = size * 0.012;
  // Rim and figure are drawn as one image, so the shadow follows their joint outline. The 3%
  // margin leaves room for it: at a size of 200 the art starts at 6 and is 188 wide, with a blur
  // of 6 and a drop of 2.4.
  out.drawImage(small, size * 0.03, size * 0.03, size * 0.94, size * 0.94);
  return big;
}
