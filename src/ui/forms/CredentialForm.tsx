import type { ReactNode } from 'react';

/** Around inputs for names and passwords. Phones recognise those by themselves. */
export const CredentialForm = ({ children }: { children: ReactNode }) => children;
