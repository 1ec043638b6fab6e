import type { ComponentProps, ReactNode } from 'react';
import { Celebration } from './components/Celebration';
import { UnsavedBravo } from './components/UnsavedBravo';

type Props = ComponentProps<typeof UnsavedBravo> & {
  /** Lies over the celebration. */
  overlay?: ReactNode;
  onWatchAgain?: () => void;
};

/** After a finished training: quiet until it is saved, then the celebration. */
export function BravoScreen({ overlay, onWatchAgain, ...props }: Props) {
  if (props.model.save !== 'saved') return <UnsavedBravo {...props} />;
  return (
    <>
      <Celebration model={props.model} onDone={props.onDone} onWatchAgain={onWatchAgain} />
      {overlay}
    </>
  );
}
