import type { ReactNode } from 'react';

/** Password managers of browsers offer to fill in and to keep what stands in a form element. */
export const CredentialForm = ({ children }: { children: ReactNode }) => (
  <form style={{ display: 'contents' }} onSubmit={(event) => event.preventDefault()}>
    {children}
  </form>
);
