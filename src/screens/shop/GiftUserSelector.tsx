/*
 * Lets the user pick a friend to receive a product, from a list that can be searched.
 * GiftUserSelector owns a GiftRecipients for the sale and passes typed text, searches and retries
 * to it. Friends reads the outcome reactively and shows a spinner, a retry button, an empty
 * message or the list. The choice isn't returned: it is written into the recipient Ref that the
 * opener handed in, and then the page closes.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { UserListItem } from '@/content/user/UserListItem';
import type { Ref } from '@/core/ref';
import type { InventoryShopProductSaleModel, User } from '@/models';
import { useCloser } from '@/routes/back';
import { GiftRecipients } from '@/services/shop/GiftRecipients';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { SearchField } from '@/ui/forms/inputs/SearchField';
import { AppIcon } from '@/ui/icons/AppIcon';
import { PageFrame } from '@/ui/layout/PageFrame';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { NoticeCard } from '@/ui/sections/NoticeCard';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadingView } from '@/ui/states/LoadingPage';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

interface GiftUserSelectorProps {
  sale: Ref<InventoryShopProductSaleModel>;
  /**
   * The outer Ref is the slot that this page writes to, null while nobody is chosen. The inner one
   * is the friend's own user Ref, stored as it is.
   */
  recipient: Ref<Ref<User> | null>;
}

/** Chooses the friend who gets a gift. */
export function GiftUserSelector({ sale, recipient }: GiftUserSelectorProps) {
  // Made once from the id that the sale has at the first render, so typing doesn't replace it and
  // lose its results.
  const [recipients] = useState(() => new GiftRecipients(sale.peek().id));
  const [text, setText] = useState('');
  const close = useCloser();
  // The empty text asks for the unfiltered list at the start. The cleanup closes the recipients
  // when the page goes away.
  useEffect(() => {
    void recipients.loadRecipients('');
    return () => recipients.close();
  }, [recipients]);
  // The text is kept in two places: the state feeds the field, and the recipients learn of each
  // change. Submitting the search or retrying calls loadRecipients directly with the text from the
  // state.
  const type = (wanted: string) => {
    setText(wanted);
    recipients.type(wanted);
  };
  return (
    <PageFrame title="Send a gift">
      <View style={styles.field}>
        <SearchField
          hint="Find friends..."
          value={text}
          onChangeText={type}
          onSearch={() => void recipients.loadRecipients(text)}
        />
      </View>
      <Friends
        recipients={recipients}
        onRetry={() => void recipients.loadRecipients(text)}
        onChoose={(friend) => {
          // The friend is set before closing, so the choice is already in place when the opener is
          // back in view.
          recipient.set(friend);
          close();
        }}
      />
    </PageFrame>
  );
}

interface FriendsProps {
  recipients: GiftRecipients;
  onRetry: () => void;
  onChoose: (friend: Ref<User>) => void;
}

function Friends({ recipients, onRetry, onChoose }: FriendsProps) {
  // The loading filter is compared with null because an empty string is a filter too, and a plain
  // truth test would miss it.
  const { found, isLoading, hasFailed } = useReactive(() => ({
    found: recipients.found.value,
    isLoading: recipients.loadingFilter.value !== null,
    hasFailed: recipients.hasFailed.value,
  }));
  // The order of these checks matters. Loading hides an earlier result or failure, and a failure
  // hides a list that was found before. With nothing loading and nothing found, the retry view
  // shows as well.
  if (isLoading) return <LoadingView />;
  if (hasFailed || !found) return <Failed onRetry={onRetry} />;
  const { giftableUsers, filter, isCutOff } = found;
  // The filter comes with the result and not from the field, so the message fits the search that
  // was answered, even if the text has changed since.
  if (giftableUsers.length === 0) return <Nobody isSearch={filter !== ''} />;
  return (
    <PagedRows
      rows={giftableUsers}
      keyOf={(friend) => friend.peek().id}
      renderRow={(friend) => (
        <UserListItem
          user={friend}
          onPress={() => onChoose(friend)}
          mark={<AppIcon name="chevron-right" size={20} color="fgMuted" />}
        />
      )}
    >
      <View style={styles.notices}>
        <NoticeCard>
          <AppText>Purchase this item as a gift for a friend.</AppText>
        </NoticeCard>
        {isCutOff && (
          <NoticeCard>
            <AppText>Didn't see your friend? You can try searching for them above.</AppText>
          </NoticeCard>
        )}
      </View>
    </PagedRows>
  );
}

const Failed = ({ onRetry }: { onRetry: () => void }) => (
  <EmptyState illustration={illustrations.error}>
    <AppButton label="Retry" variant="outline" onPress={onRetry} />
  </EmptyState>
);

const Nobody = ({ isSearch }: { isSearch: boolean }) =>
  isSearch ? (
    <EmptyState
      illustration={illustrations.noComments}
      message="We couldn't find any friends that match your search. Maybe they already have the item?"
    />
  ) : (
    <EmptyState
      illustration={illustrations.extremeSadness}
      message="We couldn't find anyone to gift this to. Please make sure you are friends with the user on Quorvel and that they do not already have this item."
    />
  );

const styles = StyleSheet.create({
  field: { padding: space.md },
  notices: { gap: space.sm, paddingHorizontal: space.md, paddingBottom: space.sm },
});
