/*
 * Checks how accepting and declining an invitation to a community end, by the requests sent, the
 * models changed and the errors thrown. Accepting takes two steps, the acceptance and then
 * joining, and each can fail by itself. When the site refuses an answer, the list of open
 * invitations decides the result.
 */
import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerPaths, siteAnswer } from '@/core/testing';
import { Collaborator, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { transport } from '@/platform/transport';
import { acceptCollaboration, endCollaboration } from './collaboration';

beforeEach(() => {
  registerService(new ModelService());
});

const invite = (community: JsonMap) =>
  Collaborator.register({
    id: 3,
    resource: 'Community',
    resource_id: 5,
    user_id: 1,
    role: 'moderator',
    community: { id: 5, path: 'pixels', ...community },
  }).value;

describe('accepting an invitation', () => {
  const accepted = { collaborator: { id: 3, resource: 'Community', accepted_on: 1000 } };

  // A member needs no second request; for others the join has to follow the acceptance and set
  // `isMember`.
  test.each([
    [false, ['/web/dash/communities/collaborators/accept/5', '/web/communities/join/pixels']],
    [true, ['/web/dash/communities/collaborators/accept/5']],
  ])('by a member: %s', async (is_member, requests) => {
    const asked = answerPaths({ '/accept/': accepted, '/join/': {} });
    const collaborator = invite({ is_member });
    await acceptCollaboration(collaborator);
    expect(asked).toEqual(requests);
    // The answer has the same id 3, so registering it changes the collaborator that the test
    // already holds.
    expect(collaborator.acceptedOn).toEqual(new Date(1000));
    expect(collaborator.community.value?.isMember).toBe(true);
  });

  test('tells a join that failed from an invitation that did', async () => {
    answerPaths({ '/accept/': accepted, '/join/': null });
    await expect(acceptCollaboration(invite({}))).rejects.toThrow("You're a collaborator now");
    answerPaths({ '/accept/': {} });
    await expect(acceptCollaboration(invite({}))).rejects.toThrow("Payload didn't have collab");
  });
});

// An empty list means that the question is settled: `settle` runs once, though accepting still
// throws, and declining counts as done. With id 3 in the list, both fail.
test.each([
  ['taken back', [], 1, 'done'],
  ['still there', [{ id: 3 }], 0, 'failed'],
])(
  'an invitation that the site refuses to answer and that is %s',
  async (_, invites, settled, end) => {
    // The invitation has `user_id` 1, so declining it counts as the user's own and looks at the
    // invitations.
    currentUserRef.set(User.register({ id: 1 }));
    jest
      .mocked(transport)
      .mockImplementation(async ({ url }) =>
        url.endsWith('/mobile/collaborator') ? siteAnswer({ invites }) : siteAnswer({}, 404),
      );
    const settle = jest.fn();
    await expect(acceptCollaboration(invite({}), settle)).rejects.toThrow();
    expect(settle).toHaveBeenCalledTimes(settled);
    const declined = endCollaboration(invite({})).then(
      () => 'done',
      () => 'failed',
    );
    expect(await declined).toBe(end);
    currentUserRef.set(null);
  },
);
