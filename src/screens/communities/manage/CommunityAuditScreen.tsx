import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { UserAvatar } from '@/content/user/UserAvatar';
import { apiPath, apiRequest } from '@/core/api';
import { PagedList } from '@/core/paging/PagedList';
import { scrollIds } from '@/core/paging/pageStrategies';
import { getIfType, getPayloadList, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import {
  type Community,
  CommunityActivityItemModel,
  CommunityChannel,
  EmberlitPost,
  Game,
  User,
  UserBlock,
} from '@/models';
import { activityItemActionSubtitle } from '@/models/communityActivity';
import { asRefOf, presentRef } from '@/models/store/asRefOf';
import { openCommunityPage } from '@/pages/communities';
import { openGamePage } from '@/pages/games';
import { openPostPage } from '@/pages/posts';
import { openUserProfile } from '@/pages/profiles';
import { formatDateWithStyle } from '@/ui/format/dates';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PagedListView } from '@/ui/lists/PagedListView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { DateDivider } from '@/ui/sections/DateDivider';
import { NoCommentsEmptyState } from '@/ui/states/EmptyState';
import { AppText, TextSpan } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { RelativeTimeText } from '@/ui/time/RelativeTimeText';
import { Tappable } from '@/ui/touch/Tappable';
import { auditIcon, auditReason, auditSegments } from './auditText';

type Entry = Ref<CommunityActivityItemModel>;

const USUAL_PAGE = 50;

const logOf = (community: Ref<Community>) =>
  new PagedList<Entry>(
    scrollIds(async (from) => {
      const path = apiPath`/web/dash/communities/activity/${community.peek().id}`;
      const payload = await apiRequest(from === null ? path : path + apiPath`/?from=${from}`);
      const items = getPayloadList(payload.items, payloadTypes.map);
      const perPage = getIfType(payload.perPage, payloadTypes.int) ?? USUAL_PAGE;
      return {
        items: CommunityActivityItemModel.registerSupportedList(items).peek(),
        hasMore: items.length >= perPage,
        scrollId: getIfType(items.at(-1)?.added_on, payloadTypes.int),
      };
    }),
    { keyOf: (entry) => entry.peek().id },
  );

/** All that was done to run a community, the latest first. */
export function CommunityAuditScreen({ community }: { community: Ref<Community> }) {
  const [log] = useState(() => logOf(community));
  return (
    <CommunityPageFrame community={community} title="Audit Log">
      <PagedListView
        list={log}
        keyOf={(entry) => entry.peek().id}
        renderRow={(entry, index) => (
          <EntryRow {...{ entry, community }} before={log.items.peek()[index - 1]} />
        )}
        empty={<NoCommentsEmptyState message="Nothing has happened here yet." />}
      />
    </CommunityPageFrame>
  );
}

const dayOf = (entry: Entry) => formatDateWithStyle(entry.peek().addedOn, 'mediumDate');

interface EntryRowProps {
  community: Ref<Community>;
  entry: Entry;
  before?: Entry;
}

function EntryRow({ community, entry, before }: EntryRowProps) {
  const now = useReactive(() => {
    const item = entry.value;
    return {
      user: presentRef(item.user),
      name: item.user.value?.displayName ?? '',
      addedOn: item.addedOn,
      icon: auditIcon(item),
      segments: auditSegments(item),
      subject: activityItemActionSubtitle(item),
      reason: auditReason(item),
    };
  });
  const isNewDay = !before || dayOf(before) !== dayOf(entry);
  return (
    <>
      {isNewDay && (
        <View style={styles.day}>
          <DateDivider date={now.addedOn} />
        </View>
      )}
      <View style={styles.entry}>
        <View style={styles.face}>{now.user && <UserAvatar user={now.user} size={40} />}</View>
        <View style={styles.texts}>
          <View style={styles.line}>
            <AppText weight={800} numberOfLines={1} style={styles.name}>
              {now.name}
            </AppText>
            <RelativeTimeText date={now.addedOn} variant="bodySmall" color="fgMuted" />
          </View>
          <View style={[styles.line, styles.deed]}>
            <AppIcon name={now.icon} size={16} color="fgMuted" />
            <AppText style={styles.name}>
              {now.segments.map(({ kind, text }, i) => (
                <TextSpan
                  key={text}
                  weight={kind === 'strong' ? 800 : undefined}
                  style={kind === 'italic' && styles.italic}
                >
                  {`${i > 0 ? ' ' : ''}${text}`}
                </TextSpan>
              ))}
              {now.segments.length > 0 && '.'}
            </AppText>
          </View>
          {now.subject !== '' && (
            <Tappable aria-label={now.subject} onPress={() => openSubject(entry.peek(), community)}>
              <AppText variant="bodySmall" color="link" numberOfLines={2}>
                {now.subject}
              </AppText>
            </Tappable>
          )}
          {now.reason !== '' && (
            <AppText variant="bodySmall" color="fgMuted">
              {`Reason: ${now.reason}`}
            </AppText>
          )}
        </View>
      </View>
    </>
  );
}

/** Shows what the step was done to. */
function openSubject(item: CommunityActivityItemModel, community: Ref<Community>): void {
  const subject = item.actionResource;
  const post = asRefOf(EmberlitPost, subject);
  const user = asRefOf(User, subject) ?? asRefOf(UserBlock, subject)?.peek().user;
  const game = asRefOf(Game, subject);
  const channel = asRefOf(CommunityChannel, subject)?.peek().title;
  if (post) void openPostPage('communityAudit', { post });
  else if (user) void openUserProfile({ user, allowSelf: true });
  else if (game) void openGamePage({ game });
  else if (channel) void openCommunityPage('auditScreen', { community, channel });
}

const styles = StyleSheet.create({
  day: { padding: space.md },
  entry: {
    flexDirection: 'row',
    gap: space.md,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  face: { width: 40, height: 40 },
  texts: { flex: 1, gap: space.xxs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  /** Its sign stays beside the first of several lines. */
  deed: { alignItems: 'flex-start' },
  name: { flex: 1 },
  italic: { fontStyle: 'italic' },
});
