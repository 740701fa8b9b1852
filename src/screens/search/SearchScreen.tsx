import { useEffect, useState } from 'react';
import { searchRoute } from '@/pages/search';
import { useShownArg } from '@/routes/useShownArg';
import { SearchResults } from '@/services/search/SearchResults';
import { illustrations } from '@/ui/assets/illustrations';
import { SearchField } from '@/ui/forms/inputs/SearchField';
import { PageFrame } from '@/ui/layout/PageFrame';
import { usePageTitle } from '@/ui/layout/usePageTitle';
import { EmptyState } from '@/ui/states/EmptyState';
import { ResultTabs } from './ResultTabs';

const resultsFor = (text: string) => {
  const query = text.trim();
  return query === '' ? null : new SearchResults(query);
};

/** Finds people, games, communities, realms and posts with one text. */
export function SearchScreen({ query = '' }: { query?: string }) {
  const [text, setText] = useState(() => query.trim());
  const [results, setResults] = useState(() => resultsFor(query));
  useEffect(() => () => results?.close(), [results]);
  useShownArg(searchRoute, 'query', results?.query);
  usePageTitle(results ? `${results.query} - Search` : 'Search');
  return (
    <PageFrame
      title={
        <SearchField
          value={text}
          onChangeText={setText}
          onSearch={() => setResults(resultsFor(text))}
          autoFocus={!results}
        />
      }
    >
      {results ? (
        <ResultTabs key={results.postsFeed.id} results={results} />
      ) : (
        <EmptyState
          illustration={illustrations.pointyThing}
          message="Search for your favorite communities, users, and more!"
        />
      )}
    </PageFrame>
  );
}
