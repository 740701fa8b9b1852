import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getPayloadMap } from '@/core/payload';
import { Ref } from '@/core/ref';
import { ChatInviteModel } from '@/models';
import { currentChatHost } from '@/models/chat/chatHost';
import { ChatInviteStatus } from '@/models/chat/chatInvite';
import { findMember } from '@/models/store/memberOf';
import { declineChatInvite } from '@/services/chat/declineChatInvite';
import { showInviteOutcome } from '@/services/chat/inviteOutcome';
import { AppButton } from '@/ui/button/AppButton';
import { CircleProgress } from '@/ui/motion/CircleProgress';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { usePalette } from '@/ui/theme/AppThemeScope';
import { space } from '@/ui/theme/spacing';
import { intAttr } from '../../document/attributes';
import type { ContentNode } from '../../document/ContentNode';
import type { RenderScope } from '../RenderScope';
import { useHydrated } from '../useHydrated';
import { acceptChatInvite } from './acceptChatInvite';
import { chatInviteTexts } from './chatInviteTexts';

interface ChatInviteNodeProps {
  node: ContentNode;
  scope: RenderScope;
}

export function ChatInviteNode({ node, scope }: ChatInviteNodeProps) {
  const id = intAttr(node, 'id');
  return id === null ? null : <HydratedInvite id={id} scope={scope} />;
}

function HydratedInvite({ id, scope }: { id: number; scope: RenderScope }) {
  const { hydration } = scope;
  const source = String(id);
  const { model, isMissing, hasFailed } = useHydrated(
    hydration,
    'chat-invite',
    source,
    ChatInviteModel,
  );
  const { status } = getPayloadMap(hydration.peek('chat-invite', source));
  useEffect(() => {
    const told = findMember(ChatInviteStatus, status);
    if (!model || !told || told === ChatInviteStatus.open) return;
    // What comes with a text may be old, but an answer isn't: no invite ever opens again.
    if (model.peek().status === ChatInviteStatus.open) showInviteOutcome(model, told);
  }, [model, status]);
  if (model) return <ContentViewerChatInvite invite={model} />;
  return isMissing && !hasFailed ? <CircleProgress size={24} /> : null;
}

/** An invitation to a chat: who invited whom, the buttons to answer it, and later its outcome. */
function ContentViewerChatInvite({ invite }: { invite: Ref<ChatInviteModel> }) {
  const { surface } = usePalette();
  const [busy] = useState(() => new Ref(false));
  const { headline, state, title, isBusy } = useReactive(() => ({
    ...chatInviteTexts(invite.value),
    title: invite.value.roomTitle,
    isBusy: busy.value,
  }));
  const channel = () => currentChatHost.peek()?.userChannel;
  return (
    <View style={styles.column}>
      <AppText>{headline}</AppText>
      {title !== '' && (
        <AppText variant="titleLarge" size={19}>
          {title}
        </AppText>
      )}
      {state ? (
        <View style={[styles.state, { backgroundColor: surface }]}>
          <AppText size={13}>{state}</AppText>
        </View>
      ) : (
        <View style={styles.answers}>
          <AppButton
            label="Accept"
            variant="solid"
            loading={isBusy}
            onPress={() => void acceptChatInvite(invite, busy, channel())}
            style={styles.answer}
          />
          <AppButton
            label="Decline"
            loading={isBusy}
            onPress={() => void declineChatInvite(invite, busy, channel())}
            style={styles.answer}
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.sm, minWidth: 240 },
  state: { padding: space.sm, borderRadius: 8 },
  answers: { flexDirection: 'row', gap: space.md },
  answer: { flex: 1 },
});
