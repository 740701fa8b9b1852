/*
 * Shows what ContentViewer makes of documents, from inline marks through blocks and embedded
 * things to texts in the context of their place. The large samples are built once as the module
 * loads, while those for the places and the damaged text are put together during rendering.
 * Everything goes through the builders of contentSamples, except one string that is broken on
 * purpose. The blocks serve twice: once in full, and once flattened to a single line.
 */
import { StyleSheet, View } from 'react-native';
import type { ContentContext } from '@/content/document/vocabulary';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import { flattenToOneParagraph } from '@/content/viewer/transformers';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { radius, space } from '@/ui/theme/spacing';
import {
  block,
  documentOf,
  emoji,
  link,
  list,
  mark,
  mention,
  paragraph,
  strong,
  tag,
  text,
} from './contentSamples';
import { GuideSection } from './GuideSection';

/**
 * Marks are tried alone and then stacked, up to four on one text, and a link is tried both by its
 * helper and as a mark next to strong. Emojis come with and without a number as second argument.
 * Some stand between words, three follow each other with no space, and one comes right before a
 * hard break, where spacing and line height are easiest to get wrong.
 */
const marks = documentOf([
  paragraph(
    'Plain, ',
    text('strong', strong),
    ', ',
    text('slanted', mark('em')),
    ', ',
    text('both', strong, mark('em')),
    ', ',
    text('struck out', mark('strike')),
    ', ',
    text('code()', mark('code')),
    ' and ',
    text('all of it', strong, mark('em'), mark('code'), mark('strike')),
    '.',
  ),
  paragraph(
    'A ',
    link('link to somewhere'),
    ', a ',
    text('strong link', strong, mark('link', { href: 'quorvel.example' })),
    ', a tag ',
    tag('screenshotsaturday'),
    ' and two people, ',
    mention('moss-wizard'),
    ' and ',
    mention('pixel_pia'),
    ', in the middle of a longer text that goes on for a while.',
  ),
  paragraph(
    'Emojis ',
    emoji('grin'),
    ' sit ',
    emoji('slime', 900001),
    ' on ',
    emoji('frog', 900002),
    ' the line, ',
    { type: 'hardBreak' },
    'before ',
    emoji('yush'),
    emoji('ninja'),
    emoji('potion', 900003),
    ' and after a break.',
  ),
]);

/**
 * The bullet list goes three levels deep: Shadows, soft ones, and softer ones. Its first item is
 * long in order to wrap, which shows whether the second line keeps the indent. The code block is
 * split into three texts with a strong one in the middle, so tabs and line breaks have to survive
 * across the borders of the runs. The One line section draws this same document, so an edit here
 * changes both.
 */
const blocks = documentOf([
  block('heading', [text('How we light a cave')], { level: 1 }),
  paragraph('Every torch is a tiny state machine with feelings.'),
  block('heading', [text('What it needs '), emoji('wha')], { level: 2 }),
  list(
    'bulletList',
    [paragraph('One light that flickers, with a name so long that it takes a second line')],
    [
      paragraph('Shadows'),
      list(
        'bulletList',
        [paragraph('soft ones'), list('bulletList', [paragraph('and softer ones')])],
        [paragraph('hard ones')],
      ),
    ],
  ),
  list(
    'orderedList',
    [paragraph('Light it')],
    [paragraph('Watch it'), list('orderedList', [paragraph('for an hour')])],
    [paragraph('Ship it')],
  ),
  block('blockquote', [
    paragraph('The cave is dark because nobody asked it not to be.'),
    paragraph(mention('moss-wizard')),
  ]),
  block('codeBlock', [
    text(
      'function flicker(torch) {\n\tconst mood = noise(torch.seed, performance.now() / 1000);\n',
    ),
    text('\ttorch.light = mix(0.7, 1, mood);', strong),
    text('\n}'),
  ]),
  block('hr'),
  block('spoiler', [
    paragraph('The torch did it. ', link('Read how'), ' it got away with that.'),
    paragraph('Nobody suspected the torch.'),
  ]),
]);

/**
 * These blocks carry their data in attributes and have no children, hence the empty arrays. The
 * two stickers share an id and differ only in is_charged, so any difference between them comes
 * from the charge. The embeds take a provider type and a source, and the smell-o-vision one is
 * there for a type that nobody plays.
 */
const things = documentOf([
  block('mediaItem', [], { id: 900001, width: 1280, height: 800 }),
  block('gif', [], {
    id: 5001,
    width: 320,
    height: 320,
    media: { mp4: { url: '/media/loops/happy-slime.mp4' } },
  }),
  block('sticker', [], { id: 900001 }),
  block('sticker', [], { id: 900001, is_charged: true }),
  block('embed', [], { type: 'youtube-video', source: 'M7lc1UVf-VE' }),
  block('embed', [], { type: 'soundcloud-song', source: '293' }),
  block('embed', [], { type: 'sketchfab-model', source: 'abc123' }),
  block('embed', [], { type: 'smell-o-vision', source: '1' }),
  block('customButton', [], { id: 'jam' }),
  block('chatInvite', [], { id: 900001 }),
  block('chatInvite', [], { id: 900002 }),
  block('table'),
]);

/** Where texts live, each in the style of its place. */
const places: [context: ContentContext, words: Parameters<typeof paragraph>, size?: number][] = [
  [
    'emberlit-post-lead',
    ['The beam cuts through fog now! ', emoji('yush'), ' ', tag('gamedev')],
    17,
  ],
  ['emberlit-post-article', ['Fog is a lie that every frame has to tell again.']],
  [
    'emberlit-post-comment',
    [mention('pixel_pia'), ' is the swing done by hand? ', emoji('omg')],
    15,
  ],
  ['game-comment', ['Finished it ', text('twice', strong), '. The gull still scares me.'], 15],
  ['user-comment', ['Happy birthday! ', emoji('slime', 900001)], 15],
  ['forum-post', ['Does anybody else hear ', text('the hum', mark('em')), '?'], 15],
  ['game-description', ['A lighthouse, a gull and forty nights of fog.']],
  ['user-bio', ['I make small games about weather. ', link('My garden')]],
  ['community-description', ['Show your work, however wobbly.']],
  ['community-channel-description', ['Only frogs. ', emoji('frog', 900002)]],
  ['chat-message', ['brb, ', text('feeding the gull', mark('strike')), ' being chased']],
  ['quest-stage-description', ['Leave a kind word under ', text('three', strong), ' posts.']],
  ['supporter-message', ['Thank you for the charge! ', emoji('innocent')]],
];

/**
 * The context is both the label and the React key of a place, so a context may stand in the list
 * of places only once. Its size is optional: the lead passes 17, while the article passes none and
 * hands the viewer an undefined size.
 */
export function ContentPage() {
  const { surfaceAlt } = usePalette();
  // In the last section the unknown hologram block is followed by a plain paragraph, so one can
  // see that the rest of a document outlives a node that is not understood. The broken string
  // before it cannot be parsed as JSON at all.
  return (
    <>
      <GuideSection title="Marks">
        <ContentViewer content={marks} />
      </GuideSection>
      <GuideSection title="Blocks">
        <ContentViewer content={blocks} />
      </GuideSection>
      <GuideSection title="Things">
        <ContentViewer content={things} />
      </GuideSection>
      <GuideSection title="Places">
        {places.map(([context, words, size]) => (
          <View key={context} style={[styles.card, { backgroundColor: surfaceAlt }]}>
            <AppText variant="labelSmall" color="fgMuted">
              {context}
            </AppText>
            <ContentViewer
              content={documentOf([paragraph(...words)], context)}
              style={{ baseTextStyle: { size } }}
            />
          </View>
        ))}
      </GuideSection>
      <GuideSection title="One line">
        <ContentViewer
          content={blocks}
          style={{ maxLines: 1 }}
          transformer={flattenToOneParagraph}
        />
      </GuideSection>
      <GuideSection title="Damaged" note="A broken text draws nothing, and neither do new nodes.">
        <ContentViewer content="{broken" />
        <ContentViewer content={documentOf([block('hologram'), paragraph('Still here.')])} />
      </GuideSection>
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.xs, padding: space.md, borderRadius: radius.md },
});
