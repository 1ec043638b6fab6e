import { InlineLink, Text } from '@melvoras/design/kit';

type Props = { lead: string; action: string; onPress: () => void };

/** "Masz pytania? Napisz do nas": a line that ends in a link. */
export const LeadLink = ({ lead, action, onPress }: Props) => (
  <Text variant="callout" tone="secondary">
    {`${lead} `}
    <InlineLink onPress={onPress}>{action}</InlineLink>
  </Text>
);
