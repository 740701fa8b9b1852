import type { ReactNode } from 'react';

/** Around inputs for names and passwords. Phones recognize those by themselves. */
export const CredentialForm = ({ children }: { children: ReactNode }) => children;
