/** The people of the site, in the order of their faces. */
export interface CastMember {
  username: string;
  /**
   * Free text for display, not a key. It ranges from a single emoji to 57 characters and comes in
   * several scripts, so code that shows it can't count on Latin letters, on a space between two
   * names or on a short line.
   */
  name: string;
  /**
   * Source text with markup rather than plain text: `**` around bold words, a blank line between
   * paragraphs, "- " before list items, and codes such as ":smile:". The type allows leaving it
   * out, though each person below has one.
   */
  bio?: string;
  /** "v"erified, "p"artner, "c"reator, "b"rand */
  marks?: string;
  /**
   * Short labels in the order they are listed. Only the first three people have them; for the rest
   * the field is undefined, not an empty array, so a reader has to allow for both.
   */
  dogtags?: string[];
}

/**
 * The length and the order both matter elsewhere. `isPlayed` in chat.ts compares user IDs with the
 * length, now 54, so one more person moves that limit to 55. `addChats` builds its talks for the
 * users 1, 2 and 3, and the audit log picks user 9. Add new people at the end, because one put in
 * the middle shifts the position of those after them. In `marks` the letters combine freely, as in
 * "vpb", so look for a letter in the string instead of comparing the whole.
 */
export const cast: CastMember[] = [
  {
    username: 'demo',
    name: 'Robin Ashby',
    bio: 'I play things that take less than ninety minutes and then think about them for a year.\n\nCurrently collecting: frogs, lighthouse games, unfinished prototypes. Say hi! :smile:',
    dogtags: ['they/them', 'tea first', 'lighthouse person'],
  },
  {
    username: 'staff',
    name: 'Juniper from Quorvel',
    bio: 'I work here! I read every report and most of the frog posts.\n\nFound a bug? Tell me what you did, what you saw, and whether there was a goose involved.',
    marks: 'v',
    dogtags: ['she/her', 'moderator'],
  },
  {
    username: 'creator',
    name: 'Mo Tarrant',
    bio: 'Making **Lampwick Point**, a game about a lighthouse, its keeper and 240 very angry gulls.\n\nDevlog on Thursdays. Sometimes Fridays. Once on a Tuesday, and we do not talk about it.\n\n- engine: held together by string\n- music: @wendeline\n- gulls: sorry',
    marks: 'vc',
    dogtags: ['he/him', 'solo dev', 'gull apologist'],
  },
  {
    username: 'wendeline',
    name: 'Wendeline Okafor',
    marks: 'c',
    bio: 'Composer. I record kitchen things and pretend they are dragons.',
  },
  { username: 'tofu_on_toast', name: 'Tofu', bio: 'Pixel artist. 16×16 is plenty.' },
  {
    username: 'hana-mochizuki',
    name: '望月はな',
    marks: 'vc',
    bio: '温泉と猫のゲームを作っています。\n\nMaking **Cat Onsen Story**. English is okay, cats are better.',
  },
  {
    username: 'bram_the_lamb',
    name: 'Bram Vandersteen',
    marks: 'c',
    bio: 'Roguelikes about paperwork. **Goblin Tax Season** is out, somehow.',
  },
  {
    username: 'grizzlegames',
    name: 'Grizzle Games',
    marks: 'vpb',
    bio: 'Four people, one kettle. We made **Tin Orbit** and **Hay Velocity**.',
  },
  {
    username: 'odette',
    name: 'Odette',
    bio: 'Speedrunner of cozy games. Yes, really. Fastest tea in the west.',
  },
  { username: 'clover-hops', name: 'Clover 🐇', bio: 'she/her · I draw animals with jobs' },
  {
    username: 'ravi_renders',
    name: 'Ravi Subramaniam',
    marks: 'c',
    bio: 'Shaders, water, more water. My laptop is also a heater.',
  },
  {
    username: 'strix',
    name: 'Strix Aluco',
    bio: 'Up at night. Playing your jam game at 04:00 and leaving kind comments.',
  },
  {
    username: 'petra_k',
    name: 'Петра Кузьмина',
    marks: 'c',
    bio: 'Рисую мхи и грибы.\n\nArt for **Moss & Marrow**.',
  },
  { username: 'ribbit', name: 'ribbit ribbit', bio: 'ribbit.' },
  {
    username: 'notaghost',
    name: 'Definitely Not A Ghost',
    bio: 'I have hands. I use them to hold things. Like a person.',
  },
  {
    username: 'beep-machine',
    name: 'BEEP',
    marks: 'c',
    bio: 'Chiptunes from a broken calculator.',
  },
  {
    username: 'maximilienne',
    name: 'Maximilienne-Antoinette de la Rochefoucauld-Wojciechowska',
    bio: 'My name does not fit into your game’s save slot. I have checked.',
  },
  { username: 'oskar', name: 'Oskar', bio: 'Ich baue kleine Spiele auf großen Umwegen.' },
  {
    username: 'nimbus_nell',
    name: 'Nell Abernathy',
    marks: 'vc',
    bio: 'Narrative designer. **Last Boat Home** made me cry and I wrote it.',
  },
  {
    username: 'dadjoke-dungeon',
    name: 'Greg (Dad Joke Dungeon)',
    bio: 'Father of two, builder of dungeons. The loot is disappointment.',
  },
  { username: 'yuki_pixels', name: 'ゆき', bio: 'ドット絵 / pixel art / コーヒー' },
  {
    username: 'margie',
    name: 'Margie Plunkett',
    bio: 'Started gaming at 71. Currently 74 and better than you at platformers.',
  },
  {
    username: 'foxglove',
    name: 'Fox Glove',
    marks: 'c',
    bio: 'Making a game about a haunted library, one ghost at a time.',
  },
  {
    username: 'tariq-makes',
    name: 'Tariq Al-Masri',
    bio: 'طارق · أصنع ألعابًا صغيرة\n\nSmall games, big menus.',
  },
  {
    username: 'bearly-shipping',
    name: 'Bearly Shipping',
    marks: 'c',
    bio: '“Next month” since 2019.',
  },
  { username: 'lotte', name: 'Lotte', bio: '✨ QA by day, chaos by night ✨' },
  { username: 'haresay', name: 'Haresay', bio: 'I heard your game is good. I will hear more.' },
  {
    username: 'quinn_q',
    name: 'Quinn Quigley',
    bio: 'Collects start screens. Over 900 so far. Ask me about the font.',
  },
  { username: 'owlbert', name: 'Owlbert', bio: 'Accessibility nerd. Put captions on your gulls.' },
  {
    username: 'sable',
    name: 'Sable Nakamura',
    marks: 'c',
    bio: 'Trailers, capsule art, moral support.',
  },
  {
    username: 'toadmin',
    name: 'Toadmin',
    marks: 'c',
    bio: 'Licensed notary. Also a toad. **Toad Notary** coming when the stamp dries.',
  },
  {
    username: 'boo_radio',
    name: 'Boo Radio',
    bio: 'A podcast about games that scared us in supermarkets.',
  },
  {
    username: 'unit-07',
    name: 'Unit 07',
    bio: 'HELLO FRIENDS. I ENJOY THE GAMES IN A NORMAL WAY.',
  },
  {
    username: 'ines',
    name: 'Inês Figueira',
    marks: 'c',
    bio: 'Luz, sombra e uma quantidade preocupante de plantas.',
  },
  {
    username: 'callum-cartridge',
    name: 'Callum',
    bio: 'I repair old consoles and new friendships.',
  },
  {
    username: 'zofia',
    name: 'Zofia Brzęczyszczykiewicz',
    bio: 'Level designer. Yes, you can spell it. I believe in you.',
  },
  {
    username: 'marisol',
    name: 'Marisol Vega',
    marks: 'vc',
    bio: 'Hago juegos sobre vecinas y dioses pequeños.\n\n**Small Gods of the Allotment** — feed them. Please feed them.',
  },
  {
    username: 'meowgician',
    name: 'The Great Meowgician',
    bio: 'Picks a card. Any card. Knocks it off the table.',
  },
  { username: 'jonah_b', name: 'Jonah', bio: 'Just here for the devlogs. 📖' },
  {
    username: 'vixenware',
    name: 'Vixenware',
    marks: 'pc',
    bio: 'Two sisters, one fox. **Pigeon, Parcel, Repeat**.',
  },
  {
    username: 'adaeze',
    name: 'Adaeze Nwosu',
    marks: 'c',
    bio: 'Physics programmer. Nothing falls the way I want it to.',
  },
  { username: 'snackbear', name: 'Snack Bear', bio: 'I rate the food in games. Your soup is a 6.' },
  {
    username: 'lin-wei',
    name: '林薇',
    marks: 'c',
    bio: '独立游戏开发者 · 海底的小口袋\n\n**Pockets of the Deep**',
  },
  { username: 'bunbun', name: 'Bun Bun', bio: 'tiny jams, tinier games' },
  {
    username: 'theo',
    name: 'Theo Lindqvist',
    marks: 'c',
    bio: 'Snow. Wood smoke. Bad weather systems. **Inn of the Last Snow**.',
  },
  {
    username: 'hoot-n-hollow',
    name: 'Hoot & Hollow',
    marks: 'b',
    bio: 'A tiny publisher for quiet games.',
  },
  { username: 'esme', name: 'Esmé', bio: 'I write the flavor text. “It smells of rain.”' },
  { username: 'croakwood', name: 'Croakwood', bio: 'frog community lead (self-appointed)' },
  { username: 'sheet-ghost', name: '👻', bio: 'boo' },
  {
    username: 'clank',
    name: 'Clank',
    bio: 'I say the name of the game when it appears in the game.',
  },
  { username: 'pip', name: 'Pip', bio: 'first game jam this weekend!! scared!!!' },
  {
    username: 'delphine',
    name: 'Delphine Marchetti',
    marks: 'c',
    bio: 'Clockwork, marmalade, a duke. You will see.',
  },
  { username: 'bartek', name: 'Bartek', bio: 'Sprzątam kod po innych. Głównie po sobie.' },
  {
    username: 'mossy-pete',
    name: 'Mossy Pete',
    marks: 'c',
    bio: 'Half of **Moss & Marrow**. The other half is moss.',
  },
];

/** Colors that people chose for their pages. */
export const themes: { highlight: string; backlight: string; notice: string; tint?: string }[] = [
  { highlight: 'ccff00', backlight: '2f7f6f', notice: 'ff3fac', tint: '4800ff' },
  { highlight: 'ffb84d', backlight: '8a4a2a', notice: 'ff5f6f', tint: 'c86a2a' },
  { highlight: '7fe0ff', backlight: '1f5f9a', notice: 'ff8fc7', tint: '1a4a9a' },
  { highlight: 'ff9ad0', backlight: '8a2a6a', notice: 'ffcf5c', tint: '9a2a7a' },
  { highlight: 'b0ff9a', backlight: '2a6a3a', notice: 'ff7a5c', tint: '1f6a3a' },
  { highlight: 'd8b0ff', backlight: '5a3a9a', notice: 'ff6f8f', tint: '5a2a9a' },
];
