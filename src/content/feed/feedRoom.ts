import { createContext, useContext } from 'react';

/** The size of a feed's page, and how much of its edges other things lie over. */
export interface FeedRoom {
  width: number;
  height: number;
  top: number;
  bottom: number;
}

export const FeedRoomContext = createContext<FeedRoom>({ width: 0, height: 0, top: 0, bottom: 0 });

export const useFeedRoom = (): FeedRoom => useContext(FeedRoomContext);
