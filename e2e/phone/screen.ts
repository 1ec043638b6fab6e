type Props = Record<string, unknown>;
/** React's own object for a view. It receives the events, and stays the same when a new node replaces the old one. */
type Handle = object;
/** `view` is the name of the native view class. */
type Node = { tag: number; view: string; props: Props; children: Node[]; handle: Handle };
type SendEvent = (target: Handle, event: string, payload: object) => void;

let roots: Node[] = [];
let send: SendEvent = () => {};
/** When each view appeared. */
const laidOutAt = new WeakMap<Handle, number>();

const FRAME = { x: 0, y: 0, width: 360, height: 800 };
const INSETS = { top: 24, right: 0, bottom: 24, left: 0 };

/** The view of a sheet or dialog, which Android shows in a window of its own above the screen. */
const MODAL_VIEW = 'RCTModalHostView';

/**
 * A sheet, a dialog or a screen. When one of them appears or disappears, the app ignores taps for a moment, so that a
 * double tap does not press a button that has just appeared.
 */
const LAYER_VIEW = /^(RCTModalHostView|RNS(Modal)?Screen)$/;
const IGNORED_TAP_MS = 500;
let layers = { count: 0, changedAt: 0 };

/**
 * In the real app, a node is an object implemented in C++. The animation library recognizes such an object by the `in`
 * operator, which returns true for every name.
 */
const toHostObject = (node: Node): Node => new Proxy(node, { has: () => true });

function sendLayoutEvents({ view, props, handle, children }: Node) {
  if (!laidOutAt.has(handle)) {
    laidOutAt.set(handle, Date.now());
    if (view === 'RNCSafeAreaProvider') send(handle, 'topInsetsChange', { insets: INSETS, frame: FRAME });
    if (props.onLayout) send(handle, 'topLayout', { layout: FRAME });
    if (view === MODAL_VIEW) send(handle, 'topShow', {});
  }
  for (const child of children) sendLayoutEvents(child);
}

/** Simulates the native renderer of React Native. It draws nothing, but stores the current tree of views. */
export const fabricUIManager = {
  createNode: (tag: number, view: string, _root: number, props: Props | null, handle: Handle) =>
    toHostObject({ tag, view, props: props ?? {}, children: [], handle }),
  cloneNode: (old: Node) => toHostObject({ ...old }),
  cloneNodeWithNewChildren: (old: Node, children: Node[] = []) => toHostObject({ ...old, children: [...children] }),
  cloneNodeWithNewProps: (old: Node, props: Props) => toHostObject({ ...old, props: { ...old.props, ...props } }),
  // React adds the new children afterwards, with `appendChild`.
  cloneNodeWithNewChildrenAndProps: (old: Node, props: Props) =>
    toHostObject({ ...old, props: { ...old.props, ...props }, children: [] }),
  createChildSet: () => [],
  appendChild: (parent: Node, child: Node) => {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (set: Node[], child: Node) => void set.push(child),
  completeRoot: (_root: number, set: Node[]) => {
    roots = set;
    setTimeout(() => {
      set.forEach(sendLayoutEvents);
      const count = getAllNodes().filter(({ view }) => LAYER_VIEW.test(view)).length;
      if (count !== layers.count) layers = { count, changedAt: Date.now() };
    });
  },
  registerEventHandler: (handler: SendEvent) => {
    send = handler;
  },
  measure: (_node: Node, callback: (...frame: number[]) => void) => callback(0, 0, 360, 40, 0, 0),
  measureInWindow: (_node: Node, callback: (...frame: number[]) => void) => callback(0, 0, 360, 40),
  getBoundingClientRect: () => [0, 0, 360, 40],
  setNativeProps() {},
  dispatchCommand() {},
  sendAccessibilityEvent() {},
  setIsJSResponder() {},
  unstable_DefaultEventPriority: 32,
  unstable_DiscreteEventPriority: 2,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268_435_456,
  unstable_getCurrentEventPriority: () => 32,
};

const withDescendants = (node: Node): Node[] => [node, ...node.children.flatMap(withDescendants)];
const getAllNodes = () => roots.flatMap(withDescendants);
const getText = ({ view, props, children }: Node): string =>
  view === 'RCTRawText' ? String(props.text) : children.map(getText).join(' ');
/** Replaces special spaces and hyphens by ordinary ones. */
const normalizeText = (text: unknown) =>
  String(text).replaceAll('\u00a0', ' ').replaceAll('\u2011', '-').replace(/\s+/g, ' ');
const getAccessibleName = (node: Node) => normalizeText(node.props.accessibilityLabel ?? getText(node)).trim();

/** Returns true if a sheet or dialog has been rendered but is not visible yet. */
export const isModalOpening = () =>
  getAllNodes().some(({ view, handle }) => view === MODAL_VIEW && !laidOutAt.has(handle));

/**
 * Returns the names that a screen reader reads for the text fields. A field refers to the view with its name by
 * `accessibilityLabelledBy`. Without it, the screen reader would read the text or the placeholder instead.
 */
export const readFieldNames = () =>
  getAllNodes()
    .filter(({ view }) => view === 'AndroidTextInput')
    .map(({ props }) => getAllNodes().find((node) => node.props.nativeID === props.accessibilityLabelledBy))
    .map((label) => label && normalizeText(getText(label)));

export const readScreen = () => normalizeText(roots.map(getText).join(' '));
export const countViews = (view: string) => getAllNodes().filter((node) => node.view === view).length;

/**
 * Taps the last button whose name begins with this text. Returns false if there is no such button, or if the app would
 * ignore the tap because the button or its screen has just appeared.
 */
export function tap(name: string): boolean {
  const button = getAllNodes().findLast((node) => node.props.onClick && getAccessibleName(node).startsWith(name));
  const appearedAt = button && laidOutAt.get(button.handle);
  if (!appearedAt || Date.now() < Math.max(appearedAt, layers.changedAt) + IGNORED_TAP_MS) return false;
  send(button.handle, 'topClick', {});
  return true;
}

/** Types into the last text field. Returns false if there is none. */
export function type(text: string): boolean {
  const field = getAllNodes().findLast(({ view }) => view === 'AndroidTextInput');
  if (field) send(field.handle, 'topChange', { text, eventCount: 1, target: field.tag });
  return field !== undefined;
}
