/*
 * Loads a creator's experience three times, with a full answer, a failure and an empty answer, to
 * tell a failed request from one that says there is none.
 */
import { registerService } from '@/core/services';
import { answerAlways } from '@/core/testing';
import { ModelService } from '@/models';
import { CreatorExperienceLoader } from './CreatorExperienceLoader';

beforeEach(() => {
  registerService(new ModelService());
});

test("a creator's standing stays when it can't be loaded again", async () => {
  const loader = new CreatorExperienceLoader();
  answerAlways({ creatorExperience: { id: 1, current_level: 4, current_level_xp_required: 0 } });
  await loader.load();
  answerAlways(null);
  await loader.load();

  // The failed reload keeps level 4 and reports no issue.
  expect(loader.experience.value?.value).toMatchObject({ currentLevel: 4, levelProgress: 0 });
  expect([loader.isLoaded.value, loader.errors.issue.value]).toEqual([true, null]);

  // An answer without the experience does clear it.
  answerAlways({});
  await loader.load();
  expect(loader.experience.value).toBeNull();
});
