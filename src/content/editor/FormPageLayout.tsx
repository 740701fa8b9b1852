import { type ReactNode, useEffect, useRef } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { gifSearchRoute } from '@/pages/media';
import { AppPageRoute, type AppRoute } from '@/routes/AppRoute';
import { useRoute } from '@/routes/back';
import { rootNavigator } from '@/routes/RouteNavigator';
import { usePageFoot } from '@/ui/growl/pageFoot';
import { AboveKeyboard } from '@/ui/layout/AboveKeyboard';
import { ClearOfBars } from '@/ui/layout/ClearOfBars';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import type { ViewElement } from '@/ui/visibility/watchInWindow';
import type { ContentEditorController, ContentEditorPageArgs } from './ContentEditorController';
import { ContentEditorScope } from './ContentEditorScope';
import { ContentEditorToolbar, TOOLBAR_HEIGHT } from './ContentEditorToolbar';
import { useKeysBeside } from './useKeysBeside';

interface FormPageLayoutProps {
  controller: ContentEditorController;
  modelData: ContentEditorPageArgs;
  children: ReactNode;
}

/** Around a screen, or a part of one, that rich text is written in. */
export function FormPageLayout({ controller, modelData, children }: FormPageLayoutProps) {
  useEffect(() => {
    controller.modelData = modelData;
  }, [controller, modelData]);
  useCoveredEditor(controller);
  const box = useRef<ViewElement>(null);
  useKeysBeside(box, controller);
  const { bottom } = useSafeAreaInsets();
  // In a dialog, the tools stand further up.
  const foot = usePageFoot(bottom, useRoute() instanceof AppPageRoute);
  return (
    <ContentEditorScope value={controller}>
      <View ref={box} style={[styles.content, { paddingBottom: bottom }]}>
        <ClearOfBars bottom>
          <AboveKeyboard>
            <View style={styles.content}>{children}</View>
            <View {...foot}>
              <ContentEditorToolbar editor={controller} />
            </View>
          </AboveKeyboard>
        </ClearOfBars>
      </View>
    </ContentEditorScope>
  );
}

/** As `usePageFoot`, for what stands right above the text tools. */
export function useFootAboveTools(editor: ContentEditorController) {
  const isInUse = useReactive(() => editor.isInUse);
  return usePageFoot(useSafeAreaInsets().bottom + (isInUse ? TOOLBAR_HEIGHT : 0));
}

const hidesEditor = (route: AppRoute) =>
  route instanceof AppPageRoute && route.definition !== gifSearchRoute;

/** A page above takes the editor's page away, which phones can't afford to keep under others. */
function useCoveredEditor(editor: ContentEditorController): void {
  const route = useRoute();
  useEffect(() => {
    const routesAbove = () => {
      const routes = rootNavigator.peek();
      // Nothing lies over a page that is on its way out, and its editor may be opened again.
      return routes.includes(route) ? routes.slice(routes.indexOf(route) + 1) : [];
    };
    const coverOf = () => routesAbove().find(hidesEditor);
    const follow = async () => {
      // A web view would keep its keyboard, over whatever opens. Browsers move the focus themselves.
      if (Platform.OS !== 'web' && routesAbove().length > 0) editor.blur();
      const cover = coverOf();
      if (!cover) return editor.setShown(true);
      // Waits for the last typed words, and for pictures that only the page knows until they are
      // uploaded. The text stays in sight until the cover has come in.
      await Promise.all([editor.settle(), new Promise((over) => setTimeout(over, cover.duration))]);
      if (coverOf()) editor.setShown(false);
    };
    return rootNavigator.addListener(() => void follow());
  }, [editor, route]);
}

const styles = StyleSheet.create({ content: { flex: 1 } });
