import { canvas, paper } from './kit.js';
import { label, logo } from './lettering.js';
import { editor, frame, notebook, pattern, spriteSheet } from './painters/desk.js';
import { emblem, face } from './painters/faces.js';
import { scenes } from './scenes.js';
import { sprite, spriteNames, stickerArt } from './sprites.js';

// Every picture and film of the demo site, by the name under which it is served.

const scene =
  (name, seed = '') =>
  (c, w, h, t) =>
    scenes[name](c, w, h, t, seed);
const sizes = {
  tall: [900, 1400],
  portrait: [900, 1200],
  square: [1000, 1000],
  wide: [1280, 720],
  banner: [1280, 480],
};

const faceKinds = [
  'person',
  'person',
  'person',
  'cat',
  'person',
  'fox',
  'person',
  'bear',
  'person',
  'rabbit',
  'person',
  'owl',
  'person',
  'frog',
  'ghost',
  'robot',
  'person',
  'person',
];
const faces = Array.from({ length: 54 }, (_, i) => ({
  name: `people/face-${i + 1}`,
  size: [256, 256],
  paint: (c, w, h) => face(c, w, h, { seed: `f${i}`, kind: faceKinds[i % faceKinds.length] }),
}));

const gold = ['#fff6d8', '#ffc44d'];
const games = [
  ['lampwick-point', 'lighthouse', ['LAMPWICK', 'POINT'], { font: 'Luckiest', fill: gold }],
  [
    'moss-and-marrow',
    'mushrooms',
    ['Moss &', 'Marrow'],
    { font: 'Cinzel', fill: ['#f4ffd0', '#9be05a'], edge: '#0c2a20' },
  ],
  [
    'tin-orbit',
    'space',
    ['TIN', 'ORBIT'],
    { font: 'Bungee', fill: ['#ffffff', '#8fe8ff'], edge: '#1a0f4a' },
  ],
  [
    'last-boat-home',
    'ferry',
    ['Last Boat', 'Home'],
    { font: 'Caveat', fill: ['#ffffff', '#ffe0b0'], edge: '#101838' },
  ],
  [
    'goblin-tax-season',
    'dungeon',
    ['GOBLIN', 'TAX SEASON'],
    { font: 'Pixelify', fill: ['#d8ffa0', '#6cc04e'], edge: '#1b1230' },
  ],
  [
    'sundial-kids',
    'dunes',
    ['SUNDIAL', 'KIDS'],
    { font: 'Luckiest', fill: ['#fff4c0', '#ff9a5c'], edge: '#5a2030' },
  ],
  [
    'pigeon-parcel-repeat',
    'rooftops',
    ['PIGEON', 'PARCEL', 'REPEAT'],
    { font: 'Fredoka', fill: ['#ffffff', '#ffd8a0'], edge: '#4a2a4a' },
  ],
  [
    'pockets-of-the-deep',
    'reef',
    ['Pockets of', 'the Deep'],
    { font: 'Fredoka', fill: ['#ffffff', '#a0fff0'], edge: '#0c2a5a' },
  ],
  [
    'cat-onsen',
    'blossomLake',
    ['CAT ONSEN', 'STORY'],
    { font: 'Luckiest', fill: ['#ffffff', '#ffb0d0'], edge: '#5a2a5a' },
  ],
  [
    'neon-rinse',
    'laundry',
    ['NEON', 'RINSE'],
    { font: 'Bungee', fill: ['#ffffff', '#ff6fb8'], edge: '#240a3a' },
  ],
  [
    'small-gods-allotment',
    'farm',
    ['SMALL GODS OF', 'THE ALLOTMENT'],
    { font: 'Pixelify', fill: ['#ffffff', '#fff0a0'], edge: '#1f4a2a' },
  ],
  [
    'hexwright',
    'island',
    ['HEXWRIGHT'],
    { font: 'Cinzel', fill: ['#ffffff', '#ffe0b0'], edge: '#4a2a6a' },
  ],
  [
    'boo-and-borrow',
    'hauntedHill',
    ['Boo &', 'Borrow'],
    { font: 'Luckiest', fill: ['#ffffff', '#ffc07a'], edge: '#1c0818' },
  ],
  [
    'marmalade',
    'mill',
    ['Bartholomew', 'Quillfeather'],
    { font: 'Cinzel', fill: gold, edge: '#3a1420' },
  ],
  [
    'inn-of-last-snow',
    'cabin',
    ['INN OF THE', 'LAST SNOW'],
    { font: 'Fredoka', fill: ['#ffffff', '#b0f0ff'], edge: '#0a1c40' },
  ],
  [
    'hay-velocity',
    'hayRace',
    ['HAY', 'VELOCITY'],
    { font: 'Bungee', fill: ['#fff8c0', '#ff5fd0'], edge: '#1c0838', tilt: -0.05 },
  ],
  [
    'rust-choir',
    'walker',
    ['RUST CHOIR'],
    { font: 'Silkscreen', fill: ['#ffe8d0', '#ff8a4a'], edge: '#180810' },
  ],
  [
    'toad-notary',
    'tentMint',
    ['TOAD', 'NOTARY'],
    { font: 'Pixelify', fill: ['#ffffff', '#c8ff90'], edge: '#0c2c2c' },
  ],
].flatMap(([slug, where, lines, look]) => [
  {
    name: `games/${slug}`,
    size: [960, 540],
    paint: (c, w, h, t) => {
      scenes[where](c, w, h, t, 'box');
      logo(c, w / 2, h * 0.54, w * 0.74, lines, { ...look, tallest: 0.2 });
    },
  },
  { name: `games/${slug}-header`, size: sizes.banner, paint: scene(where, 'head') },
]);

const communities = [
  ['pixel-art', 'heart', ['#d9456a', '#ffc04d'], 'lakePixel'],
  ['cozy-corner', 'coffee', ['#a8683f', '#ffd98a'], 'greenRoom'],
  ['roguelikes', 'sword', ['#3a2a7a', '#ff8fc7'], 'crypt'],
  ['game-jams', 'flame', ['#b83a2a', '#ffdf5c'], 'campfire'],
  ['monsters', 'slime', ['#2b6b6a', '#b0ff7a'], 'goldenWood'],
  ['shaders', 'star', ['#4a1f8a', '#5cc8ff'], 'greenPlanet'],
  ['retro-shelf', 'cartridge', ['#2a3f8f', '#ff8fc7'], 'arcadePixel'],
  ['show-your-work', 'key', ['#2f5f5a', '#ffdf5c'], 'lateRoom'],
  ['frogs', 'frog', ['#3a7a9a', '#e0ff9a'], 'blueWood'],
  ['speedruns', 'bomb', ['#c8503a', '#fff0a0'], 'mintRace'],
  ['lampwick-keepers', 'moon', ['#1c2050', '#b08aff'], 'lighthouseDawn'],
  ['moss-cult', 'mushroom', ['#2a5a3a', '#ffb0a0'], 'mushrooms'],
].flatMap(([path, figure, colours, where]) => [
  {
    name: `communities/${path}`,
    size: [360, 360],
    paint: (c, w, h) => emblem(c, w, h, { figure, colours, seed: path }),
  },
  { name: `communities/${path}-header`, size: sizes.banner, paint: scene(where, 'com') },
]);

const realms = [
  ['pixel-art', 'castlePixel'],
  ['cozy-games', 'bedroom'],
  ['horror', 'hauntedHill'],
  ['space', 'greenPlanet'],
  ['roguelikes', 'dungeon'],
  ['platformers', 'platformer'],
  ['farming', 'autumnFarm'],
  ['game-dev', 'lateRoom'],
  ['strategy', 'nightIsland'],
  ['racing', 'hayRace'],
  ['oceans', 'trench'],
  ['cities', 'rooftops'],
  ['fantasy', 'castle'],
  ['visual-novels', 'blossomLake'],
].map(([path, where]) => ({
  name: `realms/${path}`,
  size: [600, 800],
  paint: scene(where, 'realm'),
}));

const shots = [
  ['campfire', 'tall'],
  ['lighthouse', 'tall'],
  ['castlePixel', 'portrait'],
  ['space', 'tall'],
  ['laundry', 'tall'],
  ['reef', 'portrait'],
  ['mushrooms', 'tall'],
  ['island', 'square'],
  ['bedroom', 'square'],
  ['farm', 'portrait'],
  ['dungeon', 'portrait'],
  ['platformer', 'wide'],
  ['cabin', 'wide'],
  ['mill', 'portrait'],
  ['dunes', 'wide'],
  ['walker', 'tall'],
  ['lakePixel', 'square'],
  ['nightPixel', 'portrait'],
  ['blossomLake', 'tall'],
  ['ferry', 'wide'],
  ['rooftops', 'portrait'],
  ['arcadePixel', 'square'],
  ['greenPlanet', 'square'],
  ['spacePixel', 'portrait'],
  ['trench', 'tall'],
  ['goldenWood', 'portrait'],
  ['blueWood', 'tall'],
  ['hayRace', 'wide'],
  ['mintRace', 'square'],
  ['snowIsland', 'portrait'],
  ['lavaIsland', 'square'],
  ['nightIsland', 'portrait'],
  ['greenRoom', 'square'],
  ['lateRoom', 'square'],
  ['crypt', 'square'],
  ['autumnFarm', 'square'],
  ['nightPlatformer', 'wide'],
  ['hauntedHill', 'tall'],
  ['castle', 'wide'],
  ['millSpring', 'tall'],
  ['tentMint', 'portrait'],
  ['lighthouseDawn', 'wide'],
  ['walkerFog', 'wide'],
].map(([where, shape]) => ({ name: `shots/${where}`, size: sizes[shape], paint: scene(where) }));

const desk = [
  {
    name: 'desk/soggy-level',
    size: sizes.portrait,
    paint: (c, w, h) =>
      notebook(c, w, h, {
        seed: 'n',
        title: 'Level 3: The Soggy Bit',
        notes: [
          ['jump here, regret it there', 0.08, 0.26, '#e0526a'],
          ['secret cheese??', 0.58, 0.4],
          ['NO more spikes.', 0.08, 0.72, '#2f3a6a', 7],
          ['(ok, one spike)', 0.44, 0.77],
        ],
        stuck: [
          ['frog', 0.2, 0.88],
          ['bomb', 0.5, 0.9],
          ['mushroom', 0.8, 0.86],
        ],
        cup: [0.88, 0.12],
      }),
  },
  {
    name: 'desk/boss-plan',
    size: sizes.square,
    paint: (c, w, h) =>
      notebook(c, w, h, {
        seed: 'boss',
        title: 'Boss ideas (bad)',
        ink: '#3a2a5a',
        notes: [
          ['1. a very polite skull', 0.08, 0.2],
          ['2. your own save file', 0.08, 0.27, '#e0526a'],
          ['3. goose', 0.08, 0.34, '#2f8a6a', 7],
          ['players will hate this. keep it', 0.34, 0.46, '#e0526a'],
        ],
        stuck: [
          ['skull', 0.66, 0.24, 20],
          ['crown', 0.86, 0.32, 15],
          ['ghost', 0.2, 0.86],
          ['cartridge', 0.8, 0.86],
        ],
      }),
  },
  {
    name: 'desk/gull-trouble',
    size: [1280, 800],
    paint: (c, w, h) =>
      editor(c, w, h, {
        seed: 'e',
        title: 'lampwick_point — main.scene',
        scene: scene('lighthouse', 'e'),
        tree: [
          ['World', '#7fe0c0'],
          ['Sea', '#5cc8ff', 1],
          ['Lighthouse', '#ffc44d', 1],
          ['Lamp', '#ffdf5c', 2],
          ['Gull (x 240)', '#ffffff', 1],
          ['Keeper', '#ff8fc7', 1],
        ],
        values: [
          ['Wave height', 0.4],
          ['Fog', 0.25],
          ['Gull anger', 1.2],
          ['Lamp warmth', 0.8],
          ['Salt', 0.5],
        ],
        log: [
          ['scene loaded in 0.41 s'],
          ['warning: 239 more gulls than expected', '#ffc44d'],
          ['lamp: on', '#7fe0c0'],
          ['gull_104 stole the camera', '#ff5f6f'],
        ],
      }),
  },
  {
    name: 'desk/mushroom-physics',
    size: sizes.portrait,
    paint: (c, w, h) =>
      editor(c, w, h, {
        seed: 'e2',
        title: 'moss_and_marrow — grove.scene',
        scene: scene('mushrooms', 'e'),
        tree: [
          ['Grove', '#7fe0c0'],
          ['Mushroom A', '#ff5f6f', 1],
          ['Mushroom B', '#c86bff', 1],
          ['Dave', '#ffc44d', 1],
          ['Light', '#f0ff9a', 1],
        ],
        values: [
          ['Bounce', 1.4],
          ['Glow', 0.7],
          ['Spores', 0.55],
        ],
        log: [
          ['Dave left the level'],
          ['Dave is at y = 4 000 000', '#ffc44d'],
          ['please stop Dave', '#ff5f6f'],
        ],
      }),
  },
  {
    name: 'desk/sprite-sheet',
    size: sizes.square,
    paint: (c, w, h) =>
      spriteSheet(c, w, h, {
        columns: 5,
        figures: ['slime', 'cat', 'potion', 'ghost', 'frog'],
        colours: ['#4a3f8a', '#2a1f5a'],
        turn: 17,
      }),
  },
  {
    name: 'desk/item-sheet',
    size: sizes.portrait,
    paint: (c, w, h) =>
      spriteSheet(c, w, h, {
        columns: 4,
        figures: [
          'sword',
          'key',
          'potion',
          'chest',
          'bomb',
          'crown',
          'star',
          'coffee',
          'heart',
          'flame',
          'cartridge',
          'mushroom',
        ],
        colours: ['#8a4a4a', '#4a1f3a'],
      }),
  },
];

const titles = [
  ['titles/lampwick', 'lighthouseDawn', ['LAMPWICK', 'POINT'], { font: 'Luckiest', fill: gold }],
  [
    'titles/choir',
    'walkerFog',
    ['RUST CHOIR'],
    { font: 'Silkscreen', fill: ['#ffffff', '#a0ffd0'], edge: '#08201f' },
  ],
  [
    'titles/jam',
    'nightPlatformer',
    ['48 HOURS', 'LATER'],
    { font: 'Press', fill: ['#ffffff', '#ffb0e0'], edge: '#1c0c3a' },
  ],
].map(([name, where, lines, look]) => ({
  name,
  size: sizes.portrait,
  paint: (c, w, h, t) => {
    scenes[where](c, w, h, t, 'title');
    logo(c, w / 2, h * 0.4, w * 0.8, lines, look);
    c.shadowColor = '#1b1230';
    c.shadowBlur = 12;
    label(c, 'PRESS START', w / 2, h * 0.72, w * 0.04, '#ffffff');
  },
}));

const clear = (name, size, paint) => ({
  name,
  size: [size, size],
  transparent: true,
  quality: 0.9,
  paint,
});
const figures = spriteNames.flatMap((figure) => [
  clear(`stickers/${figure}`, 192, (c, w) => c.drawImage(stickerArt(figure, w), 0, 0)),
  clear(`emojis/${figure}`, 64, (c, w) => {
    c.imageSmoothingEnabled = false;
    c.drawImage(sprite(figure), 0, 0, w, w);
  }),
]);

const frames = [
  [
    'mushroom-wreath',
    { figure: 'mushroom', colours: ['#5a3a2a', '#7cc44e', '#4fa84a', '#b0e07a'] },
  ],
  [
    'golden-hour',
    { figure: 'star', every: 2, size: 0.1, colours: ['#e8a93a', '#fff0a0', '#ffdf5c'] },
  ],
  ['haunted', { figure: 'ghost', colours: ['#4a3a8a', '#c78bff', '#7c4fd1'], size: 0.16 }],
  [
    'hot-streak',
    { figure: 'flame', every: 2, size: 0.15, colours: ['#a82a4a', '#ff9a3d', '#e8455a'] },
  ],
  ['bee-line', { figure: 'bee', colours: ['#2a1a2e', '#ffdf5c', '#e8a93a'] }],
].map(([name, o]) => clear(`frames/${name}`, 320, (c, w, h) => frame(c, w, h, o)));

const patterns = [
  ['controllers', { figures: ['pad', 'cartridge'], colours: ['#3a2f6a', '#ffffff'] }],
  ['mushrooms', { figures: ['mushroom', 'snail'], colours: ['#2a5a4a', '#c8ff90'] }],
  ['hauntings', { figures: ['ghost', 'moon'], colours: ['#241c44', '#c78bff'] }],
  ['coffee', { figures: ['coffee', 'heart'], colours: ['#5a3a3a', '#ffd8a0'] }],
  ['treasure', { figures: ['crown', 'key'], colours: ['#6a4a1f', '#ffe08a'] }],
  ['pond', { figures: ['frog', 'fish'], colours: ['#1f4f6a', '#8fe8ff'] }],
].map(([name, o]) => ({
  name: `backgrounds/${name}`,
  size: [300, 300],
  paint: (c, w, h) => pattern(c, w, h, o),
}));

const packs = [
  ['pond-life', 'frog', ['#2f7a8a', '#d0ff9a']],
  ['things-that-haunt', 'ghost', ['#3a2a7a', '#c78bff']],
  ['pantry', 'coffee', ['#a85a3a', '#ffe0a0']],
  ['hero-stuff', 'sword', ['#8a2a4a', '#ffc04d']],
].map(([name, figure, colours]) => ({
  name: `packs/${name}`,
  size: [360, 480],
  paint: (c, w, h) => emblem(c, w, h, { figure, colours, seed: name, size: 0.7 }),
}));

const badges = [
  ['first-steps', 'hero', ['#2b6b6a', '#ffdf5c']],
  ['feed-the-slime', 'slime', ['#7a3a9a', '#b0ff7a']],
  ['night-owl', 'moon', ['#1c2a5a', '#8fb0ff']],
  ['treasure-hunt', 'chest', ['#8a4a2a', '#ffe08a']],
  ['kind-words', 'heart', ['#a83a6a', '#ffc8d8']],
  ['bug-hunter', 'bee', ['#3a6a4a', '#fff0a0']],
  ['high-score', 'crown', ['#6a2a7a', '#ffdf5c']],
  ['survivor', 'skull', ['#3a3a4a', '#ff8a7a']],
].map(([name, figure, colours]) => ({
  name: `badges/${name}`,
  size: [240, 240],
  paint: (c, w, h) => emblem(c, w, h, { figure, colours, seed: name }),
}));

const film = (name, where, size, o = {}) => ({
  name: `films/${name}`,
  size,
  frames: 96,
  fps: 24,
  stream: true,
  paint: scene(where, 'film'),
  ...o,
});
const films = [
  film('lamp-at-night', 'lighthouse', [720, 1280]),
  film('rainy-laundry', 'laundry', [720, 1280]),
  film('deep-dive', 'reef', [720, 1280]),
  // Long enough to show how far it is, and to be searched.
  film('firefly-grove', 'mushrooms', [720, 720], { frames: 288 }),
  film('hay-drift', 'hayRace', [960, 540]),
  film('snowed-in', 'cabin', [960, 540]),
  film('goblin-office', 'dungeon', [720, 960]),
];

const bounce = (figure, back) => (c, w, h, t) => {
  c.fillStyle = back;
  c.fillRect(0, 0, w, h);
  c.imageSmoothingEnabled = false;
  const jump = Math.abs(Math.sin(t * Math.PI * 2));
  const flat = 1 - 0.24 * (1 - jump) ** 4;
  c.fillStyle = 'rgba(20,8,40,0.3)';
  c.beginPath();
  c.ellipse(w / 2, h * 0.84, w * (0.26 - jump * 0.1), h * 0.035, 0, 0, 7);
  c.fill();
  const size = w * 0.56;
  c.drawImage(
    sprite(figure),
    w / 2 - size / 2 / flat,
    h * 0.83 - jump * h * 0.2 - size * flat,
    size / flat,
    size * flat,
  );
};
const loops = [
  ['happy-slime', 'slime', '#ffc8d8'],
  ['cat-hop', 'cat', '#8fd8e0'],
  ['ghost-party', 'ghost', '#5a3f9a'],
  ['frog-yes', 'frog', '#ffe08a'],
  ['coffee-please', 'coffee', '#b08ae0'],
  ['robot-dance', 'robot', '#ffb08a'],
  ['tiny-flame', 'flame', '#2f3a6a'],
  ['buzz', 'bee', '#a0d890'],
].map(([name, figure, back]) => ({
  name: `loops/${name}`,
  size: [320, 320],
  frames: 24,
  fps: 20,
  gif: 240,
  paint: bounce(figure, back),
}));

export const pictures = [
  ...faces,
  ...games,
  ...communities,
  ...realms,
  ...shots,
  ...desk,
  ...titles,
  ...figures,
  ...frames,
  ...patterns,
  ...packs,
  ...badges,
  ...films,
  ...loops,
];

function average(made) {
  const dot = canvas(8, 8);
  const ctx = dot.getContext('2d', { willReadFrequently: true });
  ctx.drawImage(made, 0, 0, 8, 8);
  const { data } = ctx.getImageData(0, 0, 8, 8);
  const sum = [0, 0, 0];
  for (let i = 0; i < data.length; i += 4) for (let c = 0; c < 3; c++) sum[c] += data[i + c];
  return sum
    .map((v) =>
      Math.round(v / 64)
        .toString(16)
        .padStart(2, '0'),
    )
    .join('');
}

export function draw(name, t) {
  const o = pictures.find((picture) => picture.name === name);
  paper.grain = !o.frames;
  const made = canvas(...o.size);
  o.paint(made.getContext('2d', { willReadFrequently: true }), made.width, made.height, t);
  const webp = made.toDataURL('image/webp', o.quality ?? 0.8);
  return {
    width: made.width,
    height: made.height,
    colour: average(made),
    transparent: o.transparent,
    data: o.frames ? made.toDataURL('image/jpeg', 0.96) : webp,
    poster: webp,
    gif: o.gif,
    stream: o.stream,
  };
}
