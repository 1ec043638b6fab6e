import { ListRow, Sheet } from '@melvoras/design/kit';
import { BugIcon, EyeOffIcon, WrenchIcon } from '@melvoras/design/kit/icons';
import { feedbackWords } from '@melvoras/design/words';

export type TeamMenuChoice = 'report' | 'tools' | 'hide';

const TEAM_MENU_ROWS = [
  { choice: 'report', title: feedbackWords.title, icon: BugIcon },
  { choice: 'tools', title: feedbackWords.tools, icon: WrenchIcon },
  { choice: 'hide', title: feedbackWords.hideButton, icon: EyeOffIcon },
] as const;

/** The menu that the floating tester button opens. `choice` is undefined when the tester closes it without choosing. */
export const TeamMenu = ({ onClosed }: { onClosed: (choice?: TeamMenuChoice) => void }) => (
  <Sheet title={feedbackWords.button} closeLabel={feedbackWords.close} onClose={() => onClosed()}>
    {TEAM_MENU_ROWS.map(({ choice, title, icon }) => (
      <ListRow key={choice} icon={icon} title={title} onPress={() => onClosed(choice)} />
    ))}
  </Sheet>
);
