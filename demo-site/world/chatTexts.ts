/** A conversation; a line's number is the one who speaks. */
export interface Talk {
  /**
   * The number is an index into the `people` that `say` gets. 0 is the user for whom the talk is
   * made; 1 is the friend, or in a group the first friend picked, who also owns it. The text is
   * written as chat markup, and the lines have to stand in the order they were said, since each
   * gets a later time than the one before.
   */
  lines: [speaker: number, text: string][];
}

/**
 * The position decides who gets a talk and how old it is: the first ends about nine minutes ago
 * and stays unread, and each further one is seven hours older. Only speakers 0 and 1 make sense
 * here. A talk added at the end shows only for users with that many friends.
 */
export const privateTalks: Talk[] = [
  {
    lines: [
      [1, 'did you see the gull update'],
      [0, 'I did. I’ve lost three hats.'],
      [1, 'three!!'],
      [0, 'They’re organised now. One distracts you, one takes the hat.'],
      [1, 'ok that’s **brilliant** and I hate it'],
      [1, 'are you joining the jam this weekend?'],
    ],
  },
  {
    lines: [
      [0, 'Hey! I loved the demo. The bit with the bench? Perfect.'],
      [1, 'You found the bench!! Almost nobody finds the bench.'],
      [0, 'I sat on it for ten minutes.'],
      [1, 'That’s what it’s for 💛'],
    ],
  },
  {
    lines: [
      [1, 'Do you still have that frog sprite sheet?'],
      [0, 'Which one? I have… several.'],
      [1, 'The one with the hats.'],
      [0, 'Again: which one.'],
      [1, 'omg'],
    ],
  },
  {
    lines: [
      [1, 'お疲れさま！猫のアニメーション、最高でした。'],
      [0, 'Thank you!! Mr. Tanaka says hello from the bath.'],
    ],
  },
  {
    lines: [
      [1, 'HELLO FRIEND. HOW IS YOUR BODY.'],
      [0, 'It’s… fine? How’s yours?'],
      [1, 'MINE IS ALSO A BODY.'],
    ],
  },
];

/**
 * `people` has to be larger than the highest speaker number: the first talk uses 0 to 4 and so
 * needs 5. The position counts as well, since `addChats` gives a background to the first group and
 * leaves the second unread. An empty title is fine; such a room is shown by the names of its
 * members.
 */
export const groupTalks: (Talk & { title: string; people: number })[] = [
  {
    title: 'Tiny Jam 27 — Team Goose',
    people: 5,
    lines: [
      [1, 'Ok team! Theme’s out: **“It was like this when I got here”**'],
      [2, 'a game where you’re a ghost and you’re blamed for everything'],
      [3, 'a game where you’re a CAT and you’re blamed for everything'],
      [0, 'a game where you’re a goose and you **did** everything'],
      [1, '…'],
      [2, '…'],
      [4, 'I’ll start on the honk.'],
      [
        1,
        'We have 6 days, one idea and zero regrets. Plan:\n\n- @mossy-pete: level\n- Nell: honk dialogue\n- me: panic',
      ],
      [3, 'who’s doing the menu'],
      [4, 'the goose is the menu'],
      [2, 'First honk is in the folder! Careful, it’s loud.'],
      [0, 'My cat has left the building.'],
    ],
  },
  {
    title: 'Sunday soup & saves',
    people: 4,
    lines: [
      [1, 'Soup rating thread, go'],
      [2, 'Inn of the Last Snow: 9. It’s the steam.'],
      [3, 'Goblin canteen: 2. I found a receipt in it.'],
      [0, 'The receipt was the good part'],
      [1, 'See you all at eight? Bring a mug 🍲'],
    ],
  },
  {
    title: '',
    people: 3,
    lines: [
      [1, 'wrong chat, sorry!'],
      [2, 'no no, stay'],
    ],
  },
];

/** Questions get an answer, so that a chat on this machine isn't lonely. */
export const answers = [
  'Ooh, good question. Let me ask the frog.',
  'Yes! Wait. No. Yes.',
  'I’d say Thursday. Thursdays are nice.',
  'hahaha you know me too well',
  'I was JUST thinking about that.',
];

/** The lines for a room that never sleeps. */
export const chatter = [
  'morning! who’s around?',
  'me, technically',
  'I’m here. I brought a demo and no expectations',
  'ooh, link? (house rule: one link, one compliment)',
  'it runs! it runs on MY machine, but still',
  'that’s the best machine',
  'anyone else’s frog stuck in the tutorial',
  'mine is the tutorial',
  'jam theme guesses: “small”, “later”, “soup”',
  '**soup.** it’s always soup',
  'I just spent an hour on a door',
  'worth it. doors are 80% of any game',
  'who wants to playtest something with a very small boat',
  'me! I’m a very small sailor',
  'ok, back to work. see you in four minutes',
];

/**
 * Each entry is a whole message with the same markup as the talks, and one has a blank line
 * inside, so don't treat them as single plain lines. Some lean on what was said before: "Source: a
 * frog told me." and the correction to yesterday's fact make sense only after another fact, so
 * neither should come first.
 */
export const frogFacts = [
  'A group of frogs is called an army. Plan accordingly.',
  'Some frogs can jump twenty times their own length.',
  'Frogs drink through their skin. Please stop offering them mugs.',
  'ribbit',
  'Today’s frog wears a hat. That’s the fact.',
  'A frog’s eyes help it swallow: they press down on what it eats.\n\nI’m sorry. You know this now.',
  'Is a toad a frog? **Yes.** Is a frog a toad? It’s complicated.',
  'The smallest known frog is shorter than a fingernail, and it doesn’t know what a fingernail is.',
  'Source: a frog told me.',
  'Wood frogs freeze in winter and thaw in spring, like me.',
  'Frogs were here before the dinosaurs, and they’ve been very calm about it since.',
  'Correction to yesterday’s fact: it was a lizard.',
];
