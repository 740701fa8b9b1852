import { useEffect, useState } from 'react';
import { apiPath, apiRequest } from '@/core/api';
import { AppLogger } from '@/core/logger';
import { getPayloadList } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { EmberlitPost, Game, type Realm } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import { useRoute } from '@/routes/back';
import { useForm } from '@/ui/forms/useForm';
import { ModelPageLoader } from '@/ui/states/ModelPageLoader';
import {
  PostEditorController,
  PostEditorScope,
  type PostEditorSource,
} from './PostEditorController';
import { PostEditorForm } from './PostEditorForm';
import { savePath } from './savePost';

const logger = new AppLogger('DoPostScreen');

interface PostEditorScreenProps {
  post?: Ref<EmberlitPost>;
  realm?: Ref<Realm>;
}

/** Writes a new post, or changes one. A new one exists from the start, so that pictures can join it. */
export function PostEditorScreen({ post, realm }: PostEditorScreenProps) {
  const begun = useRoute().written[BEGUN];
  return (
    <ModelPageLoader
      type={EmberlitPost}
      known={post}
      fetch={() => (begun ? findBegun(begun as number).catch(runStubStep) : runStubStep())}
      builder={(held) => <Editor post={held} isNew={post === undefined} initialRealm={realm} />}
    />
  );
}

const BEGUN = 'begun-post';

/** The pictures in an article belong to the post that it was begun for. */
async function findBegun(id: number): Promise<Ref<EmberlitPost>> {
  const { post } = await apiRequest(savePath(id));
  return EmberlitPost.register(post);
}

async function runStubStep(): Promise<Ref<EmberlitPost>> {
  try {
    const answer = await apiRequest('/web/posts/manage/new-post', { data: {} });
    const post = EmberlitPost.registerNullable(answer.post);
    if (!post) throw new Error('Payload returned no post');
    return post;
  } catch (error) {
    logger.severe('Failed to make stub post.', error);
    throw error;
  }
}

function Editor(source: PostEditorSource) {
  const [editor] = useState(() => new PostEditorController(source));
  useForm(() => editor);
  const { unsent } = useRoute();
  useEffect(() => {
    const { name, value } = editor.communityTargets;
    // The form keeps only what was changed, and not the community that the post was begun in.
    const readBegun = () =>
      editor.source.isNew ? { [BEGUN]: editor.post.peek().id, [name]: value.peek() } : {};
    unsent.add(readBegun);
    return () => void unsent.delete(readBegun);
  }, [editor, unsent]);
  useEffect(() => {
    void loadDeveloperGames(editor);
    return () => editor.dispose();
  }, [editor]);
  return (
    <PostEditorScope value={editor}>
      <PostEditorForm editor={editor} />
    </PostEditorScope>
  );
}

/** Without them the editor offers no games, and lacks nothing else. */
async function loadDeveloperGames({ developerGames }: PostEditorController): Promise<void> {
  const user = currentUserRef.peek()?.peek();
  if (!user) return;
  const path = apiPath`/web/library/games/developer/@${user.username}`;
  const { games } = await apiRequest(path).catch(() => ({ games: [] }));
  const mine = Game.registerList(getPayloadList(games)).peek();
  developerGames.set(mine.filter((game) => hasPermissions(game.peek(), { required: ['devlogs'] })));
}
