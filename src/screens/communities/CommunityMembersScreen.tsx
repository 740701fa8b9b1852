import { useState } from 'react';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { PagedUserList } from '@/content/user/PagedUserList';
import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { pageNumbers } from '@/core/paging/pageStrategies';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { type Community, User } from '@/models';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';

const membersOf = (community: Ref<Community>) =>
  new PagedList(
    pageNumbers(async (page) => {
      const answer = await apiRequest(
        apiPath`/web/communities/members/${community.peek().path}?page=${page}`,
      );
      return { items: User.registerList(getPayloadList(answer.users)).peek() };
    }),
    { keyOf: (user) => user.peek().id },
  );

export function CommunityMembersScreen({ community }: { community: Ref<Community> }) {
  const [members] = useState(() => membersOf(community));
  return (
    <CommunityPageFrame community={community} title="Members">
      <PagedUserList
        list={members}
        empty={<NoCommentsEmptyState message="Nobody has joined yet." />}
      />
    </CommunityPageFrame>
  );
}
