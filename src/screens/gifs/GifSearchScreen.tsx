import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackRule, useCloser } from '@/routes/back';
import { GifSearch } from '@/services/gifs/GifSearch';
import { illustrations } from '@/ui/assets/illustrations';
import { BackButton } from '@/ui/button/BackButton';
import { AppTextInput } from '@/ui/forms/inputs/AppTextInput';
import { PageFrame } from '@/ui/layout/PageFrame';
import { useScreenSize } from '@/ui/layout/screenSize';
import { PagedListView } from '@/ui/lists/PagedListView';
import { PagedRows } from '@/ui/lists/PagedScrollView';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { LoadingView } from '@/ui/states/LoadingPage';
import { LoadStateBuilder } from '@/ui/states/LoadStateBuilder';
import { space } from '@/ui/theme/spacing';
import { CategoryTile, GifTile } from './GifTiles';

const WIDE = 550;

/** Finds a GIF to put into a text. */
export function GifSearchScreen() {
  const [search] = useState(() => new GifSearch());
  const [text, setText] = useState('');
  const query = useRefValue(search.query);
  useEffect(() => void search.start(), [search]);
  const searchFor = (wanted: string) => {
    setText(wanted);
    void search.search(wanted);
  };
  useBackRule({
    applies: () => search.query.peek() !== '',
    run: () => searchFor(''),
    isStep: true,
  });
  return (
    <PageFrame title="Find a GIF" leading={<BackButton closes={query === ''} />}>
      <View style={styles.field}>
        <AppTextInput
          label="Search Tenor..."
          value={text}
          onChangeText={setText}
          enterKeyHint="search"
          onSubmitEditing={() => searchFor(text)}
        />
      </View>
      <View style={styles.grid}>
        {query === '' ? (
          <LoadStateBuilder
            asPage={false}
            controller={search.errors}
            builder={() => <Categories search={search} onChoose={searchFor} />}
          />
        ) : (
          <Results key={query} search={search} />
        )}
      </View>
    </PageFrame>
  );
}

const useColumns = () => (useScreenSize().width > WIDE ? 6 : 4);

interface CategoriesProps {
  search: GifSearch;
  onChoose: (searchterm: string) => void;
}

function Categories({ search, onChoose }: CategoriesProps) {
  const columns = useColumns();
  const categories = useRefValue(search.categories);
  if (!categories) return <LoadingView />;
  return (
    <PagedRows
      rows={categories}
      columns={columns}
      keyOf={({ searchterm }) => searchterm}
      bottomSpacing={space.md}
      renderRow={(category) => <CategoryTile category={category} onChoose={onChoose} />}
    />
  );
}

function Results({ search }: { search: GifSearch }) {
  const close = useCloser();
  const columns = useColumns();
  return (
    <PagedListView
      list={search.results}
      columns={columns}
      keyOf={({ id }) => id}
      loadMoreDistance={300}
      bottomSpacing={space.md}
      renderRow={(gif) => <GifTile gif={gif} onChoose={() => close(gif)} />}
      empty={
        <EmptyState
          illustration={illustrations.endOfFeed}
          message="We couldn't find what you were looking for."
          scrollable={false}
        />
      }
    />
  );
}

const styles = StyleSheet.create({
  field: { padding: space.md },
  // With the space around its tiles it lines up with the field.
  grid: { flex: 1, paddingHorizontal: space.sm },
});
