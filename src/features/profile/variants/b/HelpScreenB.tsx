import { HelpScreen, type HelpScreenProps } from '../../HelpScreen';
import { profileCopy } from '../../model/copy';
import { MelvoraNote } from './MelvoraNote';

/** Help, with Melvora saying who answers. */
export const HelpScreenB = (props: Omit<HelpScreenProps, 'intro'>) => (
  <HelpScreen {...props} intro={<MelvoraNote text={profileCopy.helpMelvora} />} />
);
