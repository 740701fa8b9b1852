/*
 * Lines up game rows, follow buttons, thumbnails and trophies in the states they can be in. The
 * games come from places, while the trophies are built here from JSON once, as the module loads.
 * Models are wrapped in a Ref because that is what the components take. An earned trophy is put
 * together in two steps: the record from JSON first, then the trophy and game it points to.
 */
import { View } from 'react-native';
import { GameFollowButton } from '@/content/game/GameFollowButton';
import { GameListItem } from '@/content/game/GameListItem';
import { GameThumbnail } from '@/content/game/GameThumbnail';
import { EarnedTrophyRow } from '@/content/trophy/EarnedTrophyRow';
import { TrophyThumbnail } from '@/content/trophy/TrophyThumbnail';
import { Ref } from '@/core/ref';
import { GameTrophy, SiteTrophy, UserGameTrophy, UserSiteTrophy } from '@/models';
import { GuideRow, GuideSection } from './GuideSection';
import { games } from './places';
import { samplePicture } from './samples';

const { bare, followed, pictured } = games;

/**
 * Spread into a trophy to give it a picture of its own.
 */
const own = { has_thumbnail: true, img_thumbnail: samplePicture(100, 200, 200) };
/**
 * The difficulty doubles as the id, and the fields are spread last so they can override either.
 */
const site = (difficulty: number, fields: object = {}) =>
  new Ref(SiteTrophy.fromJson({ id: difficulty, difficulty, title: 'First Steps', ...fields }));

/**
 * The ids are React keys on the page and must differ: here 1, 2, 3, 4, 9 and 7.
 */
const trophies = [
  site(1),
  site(2, { secret: true }),
  site(3, own),
  site(4),
  site(9),
  new Ref(GameTrophy.fromJson({ id: 7, difficulty: 4, ...own })),
];

/**
 * Counted back from the moment the module loads: 2 hours is 7,200,000 ms, and the 9000 below are
 * 375 days, so one trophy is fresh and the other over a year old.
 */
const hoursAgo = (hours: number) => Date.now() - hours * 3_600_000;
const ofSite = new Ref(UserSiteTrophy.fromJson({ id: 1, logged_on: hoursAgo(2) }));
ofSite.value.siteTrophy = site(3);
const ofGame = new Ref(UserGameTrophy.fromJson({ id: 2, logged_on: hoursAgo(9000) }));
// The long title shows how a row copes with a text that doesn't fit.
ofGame.value.gameTrophy = new Ref(
  GameTrophy.fromJson({
    id: 8,
    difficulty: 2,
    title: 'Went Around The Whole World Without Ever Touching The Ground Or A Single Moth',
  }),
);
ofGame.value.game = bare;

/** Games and trophies. */
export const GamesPage = () => (
  <>
    <GuideSection title="Games in lists">
      <View>
        <GameListItem game={pictured} showDeveloper />
        <GameListItem game={followed} />
        <GameListItem game={bare} showDeveloper />
        <GameListItem game={bare} />
      </View>
    </GuideSection>
    <GuideSection title="Following">
      <GuideRow>
        <GameFollowButton game={pictured} />
        <GameFollowButton game={followed} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Their pictures">
      <GuideRow>
        <GameThumbnail game={pictured} width={170} />
        <GameThumbnail game={bare} width={170} />
        <GameThumbnail game={pictured} width={100} aspectRatio={2} borderRadius={6} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Trophies">
      <GuideRow>
        {trophies.map((trophy) => (
          <TrophyThumbnail key={trophy.peek().id} trophy={trophy} width={80} />
        ))}
        <TrophyThumbnail trophy={new Ref(null)} width={40} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Trophies somebody earned">
      <View>
        <EarnedTrophyRow earned={ofSite} />
        <EarnedTrophyRow earned={ofGame} />
      </View>
    </GuideSection>
  </>
);
