import type { ReactNode } from 'react';
import type { ErrorController } from '@/core/errors';
import { useRefValue } from '@/ui/reactive/ReactiveBuilder';
import { createValueScope } from '@/ui/reactive/ValueScope';
import { ApiErrorView, type ErrorViewLayout } from './ApiErrorView';

/** The controller that the content around a view reports its failed loads to. */
const ErrorControllerScope = createValueScope<ErrorController>('ErrorController');

interface LoadStateBuilderProps extends ErrorViewLayout {
  controller: ErrorController;
  /** Builds the content, which shows its own loading state. */
  builder: () => ReactNode;
}

/** The content of a screen, or what went wrong in its place. */
export function LoadStateBuilder({
  controller,
  builder,
  asPage = true,
  scrollable = true,
  shrink = false,
}: LoadStateBuilderProps) {
  const issue = useRefValue(controller.issue);
  if (issue !== null) {
    return <ApiErrorView {...{ controller, issue, asPage, scrollable, shrink }} />;
  }
  return (
    <ErrorControllerScope value={controller}>
      <Content build={builder} />
    </ErrorControllerScope>
  );
}

/** A component of its own, so that what it builds starts afresh after an error. */
const Content = ({ build }: { build: () => ReactNode }) => build();
