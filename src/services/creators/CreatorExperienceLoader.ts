/*
 * Asks the site for a single field of the signed-in user's record and keeps the registered model
 * for a screen, with load doubling as the retry of the error controller.
 */
import { apiRequest } from '@/core/api';
import { ErrorController } from '@/core/errors';
import { checkPayloadSuccess } from '@/core/payload';
import { Ref } from '@/core/ref';
import { CreatorExperienceModel } from '@/models/creatorExperience';

/** Brings the signed-in creator's standing to a screen. */
export class CreatorExperienceLoader {
  readonly experience = new Ref<Ref<CreatorExperienceModel> | null>(null);
  readonly isLoaded = new Ref(false);
  readonly errors = new ErrorController(() => this.load());

  async load(): Promise<void> {
    try {
      const payload = await apiRequest('/mobile/me', {
        data: { _fields: { creatorExperience: true } },
      });
      checkPayloadSuccess(payload);
      const experience = CreatorExperienceModel.registerNullable(payload.creatorExperience);
      this.experience.set(experience);
      this.errors.issue.set(null);
    } catch (error) {
      // The second argument tells whether an earlier load left a model; a failed reload leaves
      // that model in place.
      this.errors.setUnlessLoaded(error, this.experience.peek() !== null);
    }
    // Set after a failure too, so it says that an attempt has ended and not that a model is there.
    this.isLoaded.set(true);
  }
}
