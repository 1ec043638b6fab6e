import { type CentreArea, Centred, CentredPill } from './CentredPill';

type Props = CentreArea & { showPlay: boolean; onPlay: () => void };

/** For phones that let a stream begin only after a tap. */
export const PlaybackButtons = ({ showPlay, onPlay, ...area }: Props) =>
  showPlay ? (
    <Centred {...area}>
      <CentredPill label="Odtwórz" tone="play" onPress={onPlay} />
    </Centred>
  ) : null;
