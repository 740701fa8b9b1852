/** The texts of people, in the markup of `writeDocument`. "@name: " in front tells who. */

/** Captions, by the picture that they go with. */
export const captions: Record<string, string[]> = {
  'shots/campfire': [
    'Nobody tells you that half of making a camping game is **listening to fire noises** for nine hours.\n\n#screenshotsaturday',
    'He has been sitting there since Tuesday. I never gave him legs that bend. He seems fine.',
    'new wallpaper, help yourselves 🔥',
  ],
  'shots/lighthouse': [
    'The lamp turns at exactly the speed of my heart when a build finishes. #lampwickpoint',
    'I replaced the placeholder sea with a real sea and now I cannot stop looking at it. Send help. Or a towel.',
    '@clover-hops: Drew this after finishing @creator’s game. I miss the gull. I did not expect to miss the gull.',
  ],
  'shots/castlePixel': [
    'Day 40 of "just one more tree".',
    '28 colors. I had 29 and I felt ill.\n\n#pixelart',
    'This castle has a door. You may not use the door. You will **earn** the door.',
  ],
  'shots/space': [
    '@grizzlegames: People keep asking why the rocket is so small. The rocket is normal. Everything else is very big. That is what space is.',
    'Ring color poll is over, “biscuit” won by four votes. Democracy works.',
  ],
  'shots/laundry': [
    'It always rains in this city because I only know how to draw reflections.',
    'The washing machines spin at different speeds depending on how much you have told them.\n\n_Neon Rinse_, somewhere between soon and later.',
    'this game smells like warm socks and I mean that as the highest praise',
  ],
  'shots/reef': [
    '今天的小潜艇。它会礼貌地让鱼先走。\n\nToday’s little submarine. It politely lets the fish go first.',
    'Every fish in this picture has a name and a job. Don’t ask about Kevin’s job.',
    'Sea level reached. Get it. Get it?',
  ],
  'shots/mushrooms': [
    '@petra_k: Мох готов. Грибы светятся. Я иду спать.\n\nThe moss is done, the mushrooms glow, I am going to bed.',
    '@mossy-pete: If you stand still for a minute in this level, something stands still next to you.',
    'me, a professional: what if the mushroom had a lamp in it',
  ],
  'shots/island': [
    '@haresay: Built this in @ravi_renders’ thing during a meeting. Best meeting I ever had.',
    'An island for exactly one person and their seven trees. Rent is one shell.',
    'I moved one hill a tile to the left and the whole island looks at peace now. Level design is feelings.',
  ],
  'shots/bedroom': [
    'The room in my game vs. my actual room: one of them has a floor you can see.',
    'There is a cat in this room. There has to be a cat in every room. It’s the law, I checked.',
    'modelled my childhood bedroom and had to lie down for a bit 🥲',
  ],
  'shots/farm': [
    'Los dioses pequeños ya aceptan calabacines. **Solo** calabacines.\n\nThe small gods now accept courgettes. Only courgettes.',
    'Spring 12. Planted forty carrots. Befriended a snail. Productive.',
    'my farm layout is “yes”',
  ],
  'shots/dungeon': [
    'Tax season opens with a new department: Slime Resources.',
    'Found a chest on floor one. It contained a form. The form was for a better chest.',
    'Added torches. Playtesters can now see how much they are losing.',
  ],
  'shots/platformer': [
    'Jump height went from 3.2 to 3.25 tiles and suddenly it is a **good game**. Nobody will ever know. I will know.',
    'The bee is friendly. The slime is on a break. The chest is a liar.',
  ],
  'shots/cabin': [
    'It is 31 °C outside, so I spent the whole day drawing snow.',
    'Soup update: the soup now remembers what was in the last soup.',
    'Aurora made of 1,280 thin rectangles. My laptop would like a word.',
  ],
  'shots/mill': [
    'chapter four: The Windmill Did Not Do It',
    'Somebody asked if the windmill is “on theme” for a marmalade conspiracy. You sweet, innocent person.',
  ],
  'shots/dunes': [
    'Your shadow can reach the switch. **You** can’t. That’s the game, that’s the whole game.',
    '@tariq-makes: ظهرًا يصبح ظلك قصيرًا جدًا. خطّط جيدًا.\n\nAt noon your shadow is very short. Plan ahead.',
    'Sand is just water that made up its mind.',
  ],
  'shots/walker': [
    'It hums in D minor. If you hum back in D minor it sits down. 🎵',
    '@beep-machine: Made by recording a fridge, a tram and @wendeline’s kettle.',
    'big lad',
  ],
  'shots/lakePixel': [
    '@tofu_on_toast: Lake done. 64 × 64 of it, anyway. The rest is me believing in the lake.',
    'The reflection took longer than the thing it reflects. I think there’s a lesson in there and I refuse to learn it.',
  ],
  'shots/nightPixel': [
    'Tiny tent, tiny lamp, tiny person inside reading a tiny patch note.',
    '@tofu_on_toast: Weekly theme: **“left the light on”**. Here’s mine!\n\n#pixelart #weeklytheme',
  ],
  'shots/blossomLake': [
    '@hana-mochizuki: 春の準備ができました。猫たちは花びらを食べています。やめて。\n\nSpring is ready. The cats are eating the petals. Stop that.',
    '@sable: Petals drift at nine different speeds because Hana said eight felt “rushed”.',
    'I have no game to play this week so I am just going to look at this.',
  ],
  'shots/ferry': [
    'Eleven people, one boat. One of them is lying about the sandwich.',
    '@nimbus_nell: wrote 4,000 words of dialogue for a man who mostly says “hm”',
  ],
  'shots/rooftops': [
    'Delivered: 1 parcel. Stolen: 1 chip. Regretted: 0 things.',
    '@vixenware: As a pigeon you can’t read addresses. The game doesn’t either. Go with your gut, bird.',
  ],
  'shots/arcadePixel': [
    'There is one working machine in this arcade and it plays a game about an arcade with one working machine.',
    'Rain makes everything look like a good soundtrack.',
  ],
  'shots/greenPlanet': [
    '@ravi_renders: Procedural planet no. 8,112. The first one that looks like it would make a decent soup.',
    '@ravi_renders: I asked for “a friendly green” and the shader gave me _this_. I think it likes me.',
  ],
  'shots/spacePixel': [
    '@tofu_on_toast: Redrew our whole galaxy as pixel art for the launch party. There are 26 colors in space, we counted.',
  ],
  'shots/trench': [
    'Below 4,000 metres the music stops. That’s not a bug. Please stop reporting it. Please keep descending.',
    'blue, but **more**',
  ],
  'shots/goldenWood': [
    'autumn update!!! everything is orange and slightly more dangerous',
    '@mossy-pete: Gran walked past my screen and said “oh, that’s the wood behind the school”. It is now.',
  ],
  'shots/blueWood': [
    'If you follow the blue ones you get home. If you follow the purple one you get a different home.',
    'I turned the fog up by accident and then quietly wrote “added atmosphere” in the changelog.',
  ],
  'shots/hayRace': [
    'WE HAVE ADDED A SECOND HAY.',
    'Hay physics is now on its own thread. Its own _straw_, if you will. I’ll see myself out.',
  ],
  'shots/mintRace': [
    'New track: Mint Condition. The lap record belongs to Margie, 74, who says the drift is “a bit stiff”.',
  ],
  'shots/snowIsland': [
    '@ravi_renders: Snow tiles! They melt if you keep the sun out too long, so… be nice to them.',
    'built a village for nobody and now I worry about them at night',
  ],
  'shots/lavaIsland': [
    'Who needs a beach.',
    'The lava is decorative. The lava has asked me to say that.',
  ],
  'shots/nightIsland': [
    'night mode, but for an island 🌙',
    'Left the light on in the little house so that the other trees know someone’s in.',
  ],
  'shots/greenRoom': [
    'The plant grows when you water it **in real life**. (You tell the game you did. It believes you. That’s friendship.)',
    'Rearranged the furniture 17 times. Shipped: nothing. Happy: very.',
  ],
  'shots/lateRoom': [
    'It’s 02:40 and the character in my game has gone to bed, which feels pointed.',
    'Setup tour! On the left: bed (unused). On the right: screen (used).',
  ],
  'shots/crypt': [
    '@bram_the_lamb: Floor nine. Four ghosts. One door. The ghosts are queuing for the door. It’s a bureaucracy joke. I’m very proud.',
    '@dadjoke-dungeon: Run ended on floor 9 because I stopped to read a plaque. The plaque said “keep moving”.',
  ],
  'shots/autumnFarm': [
    'Autumn 28 and I have just learned you can pet the well.',
    'Harvest festival! The small god of leeks won again. The others are **furious**.',
  ],
  'shots/nightPlatformer': [
    'Kid-me drew this level on a napkin. Kid-me was a monster. It’s in the game.',
  ],
  'shots/hauntedHill': [
    'It’s not a horror game, it’s a library game where the library is disappointed in you.',
    'The lights in the castle spell something if you wait long enough. It’s a late fee.',
  ],
  'shots/castle': [
    'Blue sky, white castle, zero enemies. Level one is called “Enjoy It”.',
    '@delphine: The duke lives here. The duke **did it**. (He did not. Or did he. Out in spring.)',
  ],
  'shots/millSpring': [
    'pink hills: yes or yes',
    '@hana-mochizuki: Spring build is up for testers! Known issues: the petals are, medically speaking, too many.',
  ],
  'shots/tentMint': [
    'Office hours are from dusk to slightly later dusk. Bring two witnesses and a fly.',
    'Fireflies run on 12 lines of code and the rest is just them being lovely.',
  ],
  'shots/lighthouseDawn': [
    'First morning build! If you make it through the night, you get… breakfast. It’s a really good breakfast.',
    '@creator: Blue lighthouse variant for people who finished the log honestly. You know who you are. Both of you.',
  ],
  'shots/walkerFog': [
    'heard it before I saw it. good design. bad afternoon.',
    'We tuned its footsteps so they match the beat if you walk slowly enough. Walk slowly enough.',
  ],
  'desk/soggy-level': [
    '@zofia: Level design documents are a serious matter, and I treat them as such.',
    '@zofia: Found the first ever sketch of level three. The cheese made it in. The spikes… also made it in.',
  ],
  'desk/boss-plan': [
    'brainstorm went well 🪿',
    'Option three has been in the game since yesterday and nobody on the team has beaten it.',
  ],
  'desk/gull-trouble': [
    'Bug of the week: I typed 240 instead of 24 gulls. Then one of them **picked up the camera**. Keeping it.',
    'If anyone asks, the gulls are a feature and the lighthouse was always supposed to be on its side.',
  ],
  'desk/mushroom-physics': [
    'Dave update: Dave is at y = 4,000,000 and, according to the log, “enjoying it”.',
    'Bounce was 1.0. I set bounce to 1.4. That’s all I did. That is ALL I did.',
  ],
  'desk/sprite-sheet': [
    '@tofu_on_toast: Tiny guys! 16 × 16, free to use in your jam game. Credit is nice, a picture of what you made is nicer.',
    'which one are you today? I’m third row, second from the left. Tired, but turquoise.',
  ],
  'desk/item-sheet': [
    '@yuki_pixels: Item sheet done. The coffee restores 3 health and costs 4 dignity.',
  ],
  'titles/lampwick': [
    '@creator: New title screen!! Pressing start now makes the lamp come on and I have pressed it, conservatively, 600 times.',
  ],
  'titles/choir': [
    '@quinn_q: title screen no. 903 for the collection. The font is “Silkscreen”, thank you for asking.',
  ],
  'titles/jam': [
    '@pip: We did it. 48 hours, two people, one working jump. Play it before we look at the code again.\n\n#gamejam',
  ],
};

/** How the posts begin that everybody talks about today. */
export const headlines = [
  'The lamp, the water',
  'Nobody tells you that half',
  'It always rains in this city',
  'Important gull question',
  'Devlog 31',
  'Bubbles rise',
  'If you stand still for a minute',
  '74 years old',
  'Ring color poll is over',
  'It hums in D minor',
];

/** Films, by their names. */
export const filmTexts: Record<string, string[]> = {
  'films/lamp-at-night': [
    'The lamp, the water, four seconds. Sound on in your head, please.',
    '@creator: I could have finished two levels this week. I made **this** instead. No regrets, some moths.',
  ],
  'films/rainy-laundry': [
    'Rain loop for anyone who needs to study, cry or fold things.',
    'the drums actually spin!!! watch the drums!!!',
  ],
  'films/deep-dive': [
    'Bubbles rise at the speed I wish my wishlists did.',
    '@lin-wei: 下潜，慢慢地。Down we go, slowly.',
  ],
  'films/firefly-grove': [
    'Fireflies now blink together if you hold your breath. (We use the microphone. No we don’t. But you tried it.)',
  ],
  'films/hay-drift': ['Drift test no. 44. The hay stays on because the hay believes in itself.'],
  'films/snowed-in': ['Smoke, snow, sky. Put it on a second screen and call it a fireplace.'],
  'films/goblin-office': [
    'Slimes wait in line now. Watch the blue one. He’s been next for three hours.',
    'animated the torches and the whole dungeon went from “threat” to “restaurant”',
  ],
};

/** Small loops that play like animated pictures. */
export const loopTexts: Record<string, string[]> = {
  'loops/happy-slime': ['the build passed', 'my reaction to one (1) nice comment'],
  'loops/cat-hop': ['he hop', 'Idle animation done. He’s never idle.'],
  'loops/ghost-party': ['friday!!! 👻'],
  'loops/frog-yes': ['frogs.', 'how I nod when I don’t understand the shader'],
  'loops/coffee-please': ['this cup has seen four jams and one release'],
  'loops/robot-dance': ['@unit-07: HELLO. I HAVE LEARNED JOY. IT IS MOSTLY KNEES.'],
  'loops/tiny-flame': ['smol fire, big plans'],
  'loops/buzz': ['bug report: 🐝'],
};

export const thoughts = [
  'The best difficulty setting is called “I have had a long day”.',
  '@jonah_b: Finished my first ever game today. It’s a door. You open it. Then it says “well done”. I cried a bit.',
  'hot take: every game needs a bench. No function. Just a bench.',
  'I have been stuck on this puzzle for three days. My daughter (6) solved it and then asked **me** if I was okay.',
  'Reminder that “it’s only a small game” is how all the good ones start. :smile:',
  'Playtester quote of the week: “I don’t know what I’m doing and I don’t want it to stop.”',
  '@theo: To whoever left a 900-word review of my game about soup: I printed it. It’s on the fridge. Next to the soup.',
  'Does anybody else say “sorry” to the enemies or is that a me thing',
  '@toadmin: Wishlist count: 41. Number of people who have told me about their frog because of this game: 57. I’m winning.',
  'Today I learned that you can name a variable `bees` and nobody can stop you.',
  '@bearly-shipping: My save file is called “final”. The one after it is “final2”. We are now on “final_REAL_goose”.',
  '@margie: 74 years old, arthritis in both thumbs, and I have just beaten the snow level. Tell your nephews.',
  '@esme: Looking for a musician for a tiny game about a very polite storm. Paid! Not a lot, but on time, with a thank-you card. Talk to me here or ask @wendeline if I’m nice.',
  'whoever invented coyote time deserves a statue, slightly past the edge of its plinth',
  '@creator: I’ve put a secret in the credits. Nobody has ever found it, because nobody has ever watched the credits. Please. It’s been **two years**.',
  '@quinn_q: small gods of the allotment made me apologise to a courgette, 10/10',
  '@oskar: Heute nur eine Sache geschafft: Der Frosch blinzelt. Es war ein guter Tag.',
  '@marisol: Mi abuela ha terminado el juego antes que los testers. Ahora **ella** es los testers.',
  '@ines: O meu jogo corre a 60 fps. Eu não.',
  '@yuki_pixels: ドット絵は嘘をつきません。でも16色では足りないときもあります。☕',
  '@petra_k: Сегодня весь день рисовала одну кочку. Хорошая кочка.',
  '@lin-wei: 今天修好了一个三年前的错误。它原来是我们最受欢迎的功能。又改回来了。',
  '@bartek: Zrobiłem dzisiaj mniejsze menu. Większe menu czuje się zranione.',
  'jam theme predictions: 1. “connected” 2. “connected” 3. goose',
  '@owlbert: Accessibility tip: if you have captions, caption the **quiet**. “[rain stops]” is the best line in half the games I play.',
  '@snackbear: I rate the bread in Inn of the Last Snow a strong 9. It would be a 10, but it knows it’s good.',
  '@odette: Any% tea run: 00:41. You skip the biscuit. It’s brutal out there.',
  'Pressing “quit” in my game now says “thanks for coming”. My bounce rate is up and so is my spirit.',
  '@pip: First game jam this weekend!!! I have a plan, a backup plan and a list of people to cry on.',
  'If your tutorial is longer than the kettle, the kettle wins.',
  '@marisol: I can’t believe we still have to say this, but: feed your small gods.',
  'Somebody fixed my game’s physics in the comments. Just… fixed it. With a diagram. I love it here.',
  'What’s a game you finished and immediately wanted to forget, so that you could play it again?',
  'Working title: “Untitled”. Working on it: barely.',
  'PSA: your first trailer does not need a logo. It needs the good bit. Put the good bit first. Then the logo. Then the good bit again.',
  'the villain in my game has better work-life balance than me',
  'I dreamt in tiles last night. There was a seam.',
  '@unit-07: TODAY I PLAYED A GAME ABOUT HUMAN FEELINGS. I SCORED SIX.',
  '@clover-hops: Okay, the fox sisters were right: there is no wrong way to be a pigeon.',
  '@ines: Anyone in Porto next week? Bringing stickers, a prototype and too many opinions on ladders.',
  '@meowgician: My cat walked over the keyboard and the level is **better**. I’ve given her a credit under “additional design”.',
  'patch notes:\n\n- fixed a crash when the moon was full\n- the moon is now never quite full\n- sorry, moon',
  'There are two kinds of developers: those who have deleted the wrong folder and those who’re about to.',
  '@theo: just found out my game is popular in a village in Norway. one village. all of it. hi Bjørnevik 👋',
  '@lotte: I’ve been QA testing a fishing minigame for eleven hours. I am the fish now.',
  'What do you call the little sound a menu makes when it’s happy? Asking for my code.',
  '@sable: Sound designers: you are why anything feels like anything. That’s it, that’s the post.',
  'I named every star in the background. None of them light up any differently. I’d know, though.',
  '@bearly-shipping: Deadline moved. I didn’t move it. It just… stood up and left.',
  'the speedrun community found a way to finish my 40-hour game in 9 seconds and honestly the ending works better like that',
  '“Is your game finished?” is a very personal question, Linda.',
  '@creator: Tiny win: a stranger’s screenshot of my game, with my favorite rock in it. They noticed the rock.',
  '@zofia: I make levels so that I can say “mind the gap” to people who can’t hear me.',
  '@boo_radio: I will never emotionally recover from the sandwich reveal in Last Boat Home.',
  'Looking for games to play with my dad over the phone. He has one eye, one arm and a frankly **alarming** competitive streak.',
  '@toadmin: Three people laughed at the notary joke today. The notary industry is waking up.',
  'ok so the thing about ladders',
  '@foxglove: My therapist plays indie games now. I’ve created a loop.',
  'Finally wrote down everything I know about making games. It’s on a napkin. It says “save often, be nice”.',
  '@ribbit: 🐸',
];

/**
 * A poll as it is written down, before it has ids, votes or times. `Poll` in polls.ts wants all of
 * those, so this is raw material for one and can't be handed to `vote` or `pollJson`.
 */
export interface PollText {
  /**
   * The question, without a name in front, as `by` has that place here. The gull question is also
   * in `headlines` by its first words, "Important gull question", so its beginning can't be
   * reworded on its own.
   */
  ask: string;
  /**
   * Two to four choices in all polls below. They are bare texts without ids or counts, and
   * `pollJson` keeps the order of a poll's items, so the order here is worth choosing with care.
   */
  items: string[];
  /**
   * In days, while `Poll.duration` is in seconds: 3 days are 259,200 seconds. Some values are
   * negative, such as -2 for the tutorials, so the number can't be read as the length of the
   * voting; it says where the end lies, seen from the present.
   */
  days: number;
  /**
   * The username without "@". It is optional: five of the fourteen polls leave it out, and whoever
   * reads the list has to find an author for those.
   */
  by?: string;
  /**
   * Set for just one poll, the one on the next jam theme, whose question promises that votes stay
   * private. For a private poll `pollJson` tells 0 for each choice but still gives the true total.
   */
  secret?: boolean;
}

/**
 * Eleven polls lie ahead with 1 to 7 days, and three are behind with -1, -2 and -9. Both sorts are
 * of use: only a poll that is still open takes votes, and the `poll-ended` notification in news.ts
 * is left out of the world if no poll has ended. Turning the last negative number into a positive
 * one would therefore cost more than an old poll.
 */
export const polls: PollText[] = [
  {
    ask: 'Important gull question for the next update:',
    items: ['More gulls', 'Fewer gulls', 'One enormous gull', 'Let the gull decide'],
    days: 3,
    by: 'creator',
  },
  {
    ask: 'How do you name your first save?',
    items: ['My own name', 'asdf', 'A joke I’ll regret in hour 40', 'The game picks, I’m busy'],
    days: 5,
  },
  {
    ask: 'Is soup a drink?',
    items: ['Yes', 'No', 'It’s an inventory item'],
    days: 2,
    by: 'snackbear',
  },
  {
    ask: 'What should the frog’s hat be?',
    items: ['Top hat', 'Smaller frog'],
    days: 6,
    by: 'croakwood',
  },
  { ask: 'Tutorials:', items: ['I read them', 'I fight them', 'What tutorial?'], days: -2 },
  {
    ask: 'Be honest. How many unfinished projects do you have?',
    items: ['0 (lying)', '1–5', '6–20', 'I can hear them at night'],
    days: 4,
    by: 'bearly-shipping',
  },
  {
    ask: 'Which way around should the stick go?',
    items: ['Normal', 'Inverted (also normal)'],
    days: -9,
  },
  {
    ask: 'Next jam theme! Votes stay private so nobody sulks.',
    items: [
      '“It was like this when I got here”',
      '“Too many keys”',
      '“Small, but loud”',
      '“A door is involved”',
    ],
    days: 1,
    by: 'staff',
    secret: true,
  },
  { ask: 'Best weather in games?', items: ['Rain', 'Snow', 'Fog', 'That one sunset'], days: 7 },
  {
    ask: 'Do you pet the dog before or after you save the world?',
    items: ['Before', 'After', 'Instead'],
    days: 3,
    by: 'odette',
  },
  {
    ask: 'Chiptune people, settle this:',
    items: ['Triangle wave', 'Square wave', 'A real trumpet, badly'],
    days: -1,
    by: 'beep-machine',
  },
  {
    ask: 'Should Toad Notary have romance options?',
    items: ['Yes', 'Yes, but witnessed', 'Yes, in triplicate'],
    days: 2,
    by: 'toadmin',
  },
  {
    ask: 'What kills you most often?',
    items: ['Spikes', 'Greed', 'A text box I clicked through', 'Geese'],
    days: 5,
    by: 'dadjoke-dungeon',
  },
  {
    ask: 'Windowed or full screen?',
    items: ['Full screen', 'Windowed, so I can pretend to work'],
    days: 3,
  },
];

/**
 * A long post in two parts: a short beginning and the full text below it. The pictures are listed
 * apart from the text, which points to them by number.
 */
export interface ArticleText {
  by: string;
  /**
   * The title in bold, and in six of the nine articles a blank line and a sentence or two after
   * it. The break is written as \n\n, since this is an ordinary string and not a template like
   * `article`.
   */
  lead: string;
  /**
   * Names without size or file ending, in the same form as the keys of `captions`. The order
   * matters, because the text counts this list from 0: in the article on the sea, !0 is
   * 'shots/lighthouse' and !1 is 'shots/lighthouseDawn'. Putting a new picture first would move
   * all the others by one place.
   */
  pictures: string[];
  /**
   * A template string, so line breaks and spaces count as they stand. The lines start at the very
   * left for that reason: four spaces make a block of code, as in the recipe for the sea. The text
   * begins with a line break, right after the opening backtick. A backtick or a dollar sign with a
   * brace would need a backslash, or it would end the string or start an expression. Blank lines
   * part the paragraphs, and a picture mark such as !0 has a line to itself.
   */
  article: string;
  /**
   * The short name of the game that the article is about, such as 'cat-onsen'. Three of the nine
   * articles are about no game in particular and leave it out.
   */
  game?: string;
}

/**
 * Not every picture that is listed is also placed in a text: the article with the ten small things
 * lists one and has no mark for it, and the one on sunlight lists three and places two. The other
 * way round would be the trouble: a mark must not count past the end of its list, and none does
 * here. The first lead starts with "**Devlog 31", which `headlines` knows as "Devlog 31", so the
 * two agree only once the asterisks are out of the way.
 */
export const articles: ArticleText[] = [
  {
    by: 'creator',
    game: 'lampwick-point',
    lead: '**Devlog 31: How to draw the sea when you are afraid of it**\n\nI rewrote the water. Again. Here’s why, with pictures and one (1) apology to a gull.',
    pictures: ['shots/lighthouse', 'shots/lighthouseDawn'],
    article: `
# The old sea

The old sea was a blue rectangle with a sine wave on it. It did its best. Players called it “the carpet”.

!0

# The new sea

Every row of the picture is copied upside down, moved a little to the side, and tinted:

    for each row below the horizon
      take the row above, mirrored
      shift it by sin(depth * 60 + time)
      make it a bit sadder

That’s all. It is **cheaper** than the carpet and people now say things like “oh” and “hm”.

> It looks cold. I like that it looks cold.

# What I learned

1. Mirrors forgive a lot
2. Wobble belongs at the bottom, not at the top
3. Somebody will always ask if you can swim in it

!1

---

Next week: gulls. @wendeline is recording wings with an umbrella. Nobody tell the umbrella.`,
  },
  {
    by: 'nimbus_nell',
    game: 'last-boat-home',
    lead: '**Writing eleven people who are all avoiding the same subject**\n\nNotes on dialogue, silence and one sandwich.',
    pictures: ['shots/ferry'],
    article: `
Characters are easy to write as long as you know what they **won’t** say.

Everybody on the boat has one sentence that they’re not saying. The player never reads it. I did write it down, on eleven index cards, and I look at the card before each line.

!0

# A small exercise

- Give two people a table between them
- Give one of them bad news
- Let them talk about the table

| The sandwich belongs to the captain. It has always belonged to the captain.`,
  },
  {
    by: 'hana-mochizuki',
    game: 'cat-onsen',
    lead: '**猫がお湯に入るまで**\n\nHow I taught 31 cats to sit in hot water (in a game. Please don’t try this.)',
    pictures: ['shots/blossomLake', 'shots/millSpring'],
    article: `
猫は水が嫌いです。だから最初のプロトタイプでは、誰も温泉に入りませんでした。

Cats dislike water, so in the first prototype nobody entered the hot spring. A hot spring game without guests is called a pond.

!0

# The trick

Cats don’t go where you want them to. Cats go where **another cat** is comfortable. So now there’s one very old cat who is always in the bath. His name is Mr. Tanaka. Everything in the game is built around Mr. Tanaka.

!1

ありがとう、田中さん。`,
  },
  {
    by: 'ravi_renders',
    game: 'hexwright',
    lead: '**Sunlight for people who can’t afford sunlight**\n\nHexwright has no real shadows. Nobody noticed for a year. Here’s the cheap trick.',
    pictures: ['shots/island', 'shots/nightIsland', 'shots/snowIsland'],
    article: `
Each tile has three faces. Each face gets a color. The right one is a bit bluer and darker. **That’s the sun.**

!0

[[sketchfab-model:hexwright-tile]]

Your eye does the rest, for free, every frame, on every phone.

# But what about night?

Swap the colors. Put a light in one window. People will look at the window and forget to check your math.

!1`,
  },
  {
    by: 'bram_the_lamb',
    game: 'goblin-tax-season',
    lead: '**Post-mortem: we shipped a game about forms, and people filled in the forms**\n\nNumbers, mistakes, and the day a real accountant wrote to us.',
    pictures: ['shots/dungeon', 'shots/crypt'],
    article: `
# What went well

- The joke held up for nine floors
- A real accountant speed-runs it
- Nobody was audited

# What didn’t

- We spent four months on a stapler
- We’d do it again

> Dear goblins, I have found an error in your depreciation table on floor six. It is **delightful** that you have a depreciation table.

!0

The stapler is now also a weapon. We call that synergy.`,
  },
  {
    by: 'owlbert',
    lead: '**Ten small things that make a game playable for more people**\n\nMost take an afternoon. Number seven takes four minutes.',
    pictures: ['shots/platformer'],
    article: `
1. Hold **or** toggle, let people choose
2. Captions for sounds that matter
3. Captions for sounds that stop
4. A font that isn’t also a personality
5. Never color alone
6. Screen shake: off is a valid amount
7. Let people pause. Everywhere. Yes, there too
8. Remember the settings
9. Put the settings before the first cutscene

The tenth is to ask somebody who needs them. We’re nice! We’ll even play your game.`,
  },
  {
    by: 'wendeline',
    lead: '**Everything in the Rust Choir soundtrack that used to be in my kitchen**',
    pictures: ['shots/walker', 'shots/walkerFog'],
    game: 'rust-choir',
    article: `
- Fridge → the big walkers
- Kettle → the sad one
- Baking tray → thunder
- Spoon in a glass → hope, I think?

[[soundcloud-song:1184203377]]

!0

If you pitch a fridge down by an octave it stops being a fridge and becomes **a memory of a building**. Try it. Feed it first.`,
  },
  {
    by: 'zofia',
    lead: '**The cheese stays: a level design diary**',
    pictures: ['desk/soggy-level', 'desk/boss-plan'],
    article: `
A level needs one thing that’s just for the player who goes the wrong way. Ours is cheese.

!0

It does nothing. You can’t eat it. In the last test, **everyone** who found it told someone else about it within a minute. That’s the strongest mechanic we have.

!1`,
  },
  {
    by: 'pip',
    lead: '**my first game jam, hour by hour (I survived)**',
    pictures: ['titles/jam', 'desk/sprite-sheet'],
    article: `
**Hour 1:** I have an idea! It’s perfect!

**Hour 3:** It’s not perfect.

**Hour 9:** what is a quaternion

**Hour 10:** nobody knows, I asked

**Hour 26:** it JUMPS

!0

[[button:jam-27]]

**Hour 47:** uploaded it with one minute to go, fell asleep on the dog

Eleven people have played it. One of them said “cute!”. I’ve read that comment **a lot**.`,
  },
];

/**
 * A post with a link, and beside it what a preview card of the linked page needs. The card's words
 * are written out here, so nothing has to be fetched from the address.
 */
export interface LinkText {
  text: string;
  /**
   * All of them end in "example", a name that is reserved for such uses and belongs to no real
   * site. The mail addresses and web sites in people.ts keep to the same rule, and new entries
   * should as well.
   */
  url: string;
  /**
   * The name of the site as people would read it, not its host name: 'Physics Café' has an accent
   * and a space that the address lacks.
   */
  site: string;
  /**
   * The headline of the linked page, in its own words; the opinion of the person who shares it
   * belongs in `text`.
   */
  title: string;
  description: string;
  /**
   * One name, not a list, in the form that `captions` uses for its keys. The four pictures used
   * here have captions as well, so the same picture can turn up in the world both as a post and as
   * a link's preview.
   */
  picture: string;
}

export const links: LinkText[] = [
  {
    text: 'Wrote down everything I know about tiny menus. It’s shorter than the menu.',
    url: 'https://smallmenus.example/notes/tiny-menus',
    site: 'Small Menus',
    title: 'Tiny menus, big feelings',
    description: 'Nine rules for menus that people close with a smile.',
    picture: 'shots/greenRoom',
  },
  {
    text: '@boo_radio: New episode! We talk about libraries that whisper back. With @foxglove.',
    url: 'https://booradio.example/episodes/31',
    site: 'Boo Radio',
    title: 'Episode 31: Quiet, please',
    description: 'A podcast about games that scared us in supermarkets.',
    picture: 'shots/hauntedHill',
  },
  {
    text: '@hoot-n-hollow: Our open call for quiet games runs until the end of the month. Loud games may whisper.',
    url: 'https://hootandhollow.example/open-call',
    site: 'Hoot & Hollow',
    title: 'Open call: quiet games wanted',
    description: 'Funding, testing and a kettle for up to six small teams.',
    picture: 'shots/blueWood',
  },
  {
    text: 'This talk about wobbly bridges changed how I see wobbly bridges.',
    url: 'https://physics-cafe.example/talks/wobble',
    site: 'Physics Café',
    title: 'Let it wobble',
    description: 'Why “almost stable” is the best kind of stable.',
    picture: 'shots/rooftops',
  },
];

/** Comments below posts; "%" stands for the name of the author. */
export const remarks = [
  'This made my whole morning, thank you.\n\n[[sticker:608]]',
  'I gasped. My colleagues looked. I showed them. They gasped.',
  'ok but who is going to tell the gull',
  'Wishlisted, followed, told my mom.',
  'How long did the water take? Asking as somebody who is **also** afraid of water.',
  'That color in the top left!!! What is it called?',
  'need this as a wallpaper, a mug and a way of life',
  'The little light in the window 🥺',
  '@% you can’t just post this on a Monday, some of us have work',
  'Would love to hear how you did the reflections. Devlog when?',
  'I’ve been following this since the grey-box days and I’m so proud of you.',
  'frogs when\n\n[[loop:frog-yes]]',
  'sound on in my head: confirmed',
  'This is the kind of thing that makes me want to open my own project again. So, thanks and also how dare you.',
  'My kid says the slime looks like you.',
  'Does it run on old laptops? Mine is held together by stickers.',
  '最高です！',
  'Qué maravilla, de verdad.',
  'Красота какая!',
  'Ich will da wohnen.',
  'I showed this to my cat. She left. She’s like that.',
  'Take your time with it. We’ll still be here.',
  'ten out of ten, no notes. Well, one note: more.',
  'came for the pixels, stayed for the caption',
  'I don’t even play games, I’m just here for @%',
  'Please tell me there’s a bench.',
  'the way I **yelled**',
  'is that… is that Kevin?',
  'How do you get your palette so warm? Everything I do looks like a hospital.',
  'first',
  'Saved this for a bad day.\n\n[[loop:coffee-please]]',
  'You’ve captured the exact feeling of being the last one awake on a camping trip.',
  'hello, this is the goose union, we’d like a word',
  'BEAUTIFUL. I HAVE ALLOCATED MEMORY TO THIS.',
  'I’d pay real coins for this soundtrack.',
];

/**
 * Short answers to remarks. Some fit one remark only, like "It is Kevin.", but nothing ties them
 * together: there are 14 of these and 35 remarks, in another order, so the same place in both
 * lists is no pair. They have neither a name in front nor the "%" of the remarks, so there is
 * nothing to fill in. Markup works as in the other texts, as the bold word in the one about the
 * bench shows.
 */
export const replies = [
  'Thank you so much!! 💛',
  'It’s called “biscuit”, I’m not joking.',
  'About three weeks and one small breakdown.',
  'There is **always** a bench.',
  'Right? RIGHT?',
  'I will tell the gull. Gently.',
  'Soon! For a certain kind of soon.',
  'Same here!',
  'That’s the nicest thing anyone has said to me since breakfast.',
  'It is Kevin.',
  'Yes, it runs on a potato. A good potato.',
  'Devlog on Thursday!',
  'Strong agree.',
  'hahaha I can’t unsee that now',
];
