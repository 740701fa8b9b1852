import { Dice } from './dice.ts';
import type { World } from './index.ts';
import { DAY } from './times.ts';

const games = `
  Soup Opera, Frog Elevator, One More Stair, Duck Audit, Moth Hotel, Paper Storm, Late Fee,
  The Loud Library, Goat Postman, Crumb Detective, Upside Downtown, Bees With Jobs, Sock Orbit,
  Quiet Volcano, Borrowed Sword, Tiny Lighthouse, Lost Umbrella, Ghost Janitor, Button Factory,
  Cloud Shepherd, Toast Knight, Pocket Tide, Wrong Castle, Night Bakery, Snail Express, Map of Maps,
  Polite Dungeon, Rain Collector, Left Turn Only, Haunted Kazoo`;

const towns = `
  Leeds, Porto, Oulu, Ghent, Malmö, Turin, Graz, Tartu, Brno, Lyon, Cork, Bergen, Kraków, Zadar,
  Bilbao, Utrecht, Basel, Riga, Aarhus, Split, Bremen, Nantes, Dundee, Varna, Košice, Tampere, Lille,
  Cluj, Padua, Lund, Gdańsk, Sofia, Galway, Trier, Patras, Cádiz, Maribor, Szeged, Kaunas, Trondheim,
  Bath, Reykjavík`;

const listed = (names: string) => names.split(',').map((name) => name.trim());

const slugOf = (name: string) =>
  name
    .normalize('NFD')
    .replace(/[^\w ]/g, '')
    .toLowerCase()
    .replaceAll(' ', '-');

/** Many small games and local groups, so that a search has to turn pages. */
export function addSmallPlaces(world: World, now: number) {
  const dice = new Dice('small places');
  const models = [...world.games.values()];
  const groups = [...world.communities.values()];
  const developers = [...world.users.values()].slice(12);
  listed(games).forEach((name, i) => {
    const id = 5501 + i;
    const posted_on = now - dice.between(5, 500) * DAY;
    world.games.set(id, {
      ...dice.pick(models),
      ...{ id, posted_on, modified_on: posted_on, title: `${name} (jam game)` },
      slug: `jam-${slugOf(name)}`,
      developer_id: dice.pick(developers).id,
      community_id: null,
      media: [],
      follower_count: dice.between(0, 90),
      comment_count: 0,
    });
  });
  listed(towns).forEach((town, i) => {
    const id = 6201 + i;
    world.communities.set(id, {
      ...dice.pick(groups),
      ...{ id, name: `${town} Game Jammers`, path: `jam-${slugOf(town)}` },
      owner_id: dice.pick(developers).id,
      game_ids: [],
      is_verified: false,
      member_count: dice.between(1, 400),
    });
  });
}
