import { createContext } from 'react';

/** Whether the screen that something stands in is the one that a person deals with. */
export const InFrontContext = createContext(true);
