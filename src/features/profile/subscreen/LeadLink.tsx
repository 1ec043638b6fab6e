import { InlineLink, Text } from '@melvoras/design/kit';

type LeadLinkProps = { lead: string; action: string; onPress: () => void };

/** A line of text that ends with a link: in "Masz pytania? Napisz do nas", the link is "Napisz do nas". */
export const LeadLink = ({ lead, action, onPress }: LeadLinkProps) => (
  <Text variant="callout" tone="secondary">
    {`${lead} `}
    <InlineLink onPress={onPress}>{action}</InlineLink>
  </Text>
);
