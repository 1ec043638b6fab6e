import type { ButtonKind, ReactionAnchor } from './model/flights';

// Where the reaction buttons stand in the window: there the reactions take off.
const anchors = new Map<string, { anchor: ReactionAnchor; owner: object }>();

const keyOf = (variant: string, kind: ButtonKind) => `${variant}:${kind}`;

/** Null takes the anchor away, unless another button stands there by now. */
export function setReactionAnchor(variant: string, kind: ButtonKind, anchor: ReactionAnchor | null, owner: object) {
  const key = keyOf(variant, kind);
  if (anchor) anchors.set(key, { anchor, owner });
  else if (anchors.get(key)?.owner === owner) anchors.delete(key);
}

export const getReactionAnchor = (variant: string, kind: ButtonKind): ReactionAnchor | null =>
  anchors.get(keyOf(variant, kind))?.anchor ?? null;
