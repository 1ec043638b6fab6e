type ViewProps = Record<string, unknown>;
/** React's own object for a view. It receives the view's events, and stays the same when React replaces the node. */
type ViewHandle = object;
/** `view` is the name of the native view class. */
type ViewNode = { tag: number; view: string; props: ViewProps; children: ViewNode[]; handle: ViewHandle };
type SendViewEvent = (target: ViewHandle, event: string, payload: object) => void;

let rootNodes: ViewNode[] = [];
let sendViewEvent: SendViewEvent = () => {};
/** The time at which each view appeared, in milliseconds. */
const appearedAtByView = new WeakMap<ViewHandle, number>();

const SCREEN_FRAME = { x: 0, y: 0, width: 360, height: 800 };
const SAFE_AREA_INSETS = { top: 24, right: 0, bottom: 24, left: 0 };

/** The native view of a sheet or dialog. Android shows it in a separate window on top of the screen. */
const MODAL_VIEW_NAME = 'RCTModalHostView';

/**
 * The native views of sheets, dialogs and screens. When one of them appears or disappears, the app ignores taps for a
 * moment, so that a double tap does not press a button that has just appeared.
 */
const LAYER_VIEW_PATTERN = /^(RCTModalHostView|RNS(Modal)?Screen)$/;
const TAP_IGNORE_PERIOD_MS = 500;
let visibleLayers = { count: 0, changedAt: 0 };

/**
 * In the real app, a node is an object implemented in C++. The animation library recognizes such an object by the `in`
 * operator, which returns true for every name.
 */
const toHostObject = (node: ViewNode): ViewNode => new Proxy(node, { has: () => true });

function sendLayoutEvents({ view, props, handle, children }: ViewNode) {
  if (!appearedAtByView.has(handle)) {
    appearedAtByView.set(handle, Date.now());
    if (view === 'RNCSafeAreaProvider')
      sendViewEvent(handle, 'topInsetsChange', { insets: SAFE_AREA_INSETS, frame: SCREEN_FRAME });
    if (props.onLayout) sendViewEvent(handle, 'topLayout', { layout: SCREEN_FRAME });
    if (view === MODAL_VIEW_NAME) sendViewEvent(handle, 'topShow', {});
  }
  for (const child of children) sendLayoutEvents(child);
}

/** Simulates the native renderer of React Native. It draws nothing, but stores the current tree of views. */
export const fabricUIManager = {
  createNode: (tag: number, view: string, _root: number, props: ViewProps | null, handle: ViewHandle) =>
    toHostObject({ tag, view, props: props ?? {}, children: [], handle }),
  cloneNode: (oldNode: ViewNode) => toHostObject({ ...oldNode }),
  cloneNodeWithNewChildren: (oldNode: ViewNode, children: ViewNode[] = []) =>
    toHostObject({ ...oldNode, children: [...children] }),
  cloneNodeWithNewProps: (oldNode: ViewNode, props: ViewProps) =>
    toHostObject({ ...oldNode, props: { ...oldNode.props, ...props } }),
  // React adds the new children afterwards, with `appendChild`.
  cloneNodeWithNewChildrenAndProps: (oldNode: ViewNode, props: ViewProps) =>
    toHostObject({ ...oldNode, props: { ...oldNode.props, ...props }, children: [] }),
  createChildSet: () => [],
  appendChild: (parent: ViewNode, child: ViewNode) => {
    parent.children.push(child);
    return parent;
  },
  appendChildToSet: (childSet: ViewNode[], child: ViewNode) => void childSet.push(child),
  completeRoot: (_root: number, childSet: ViewNode[]) => {
    rootNodes = childSet;
    setTimeout(() => {
      childSet.forEach(sendLayoutEvents);
      const layerCount = getAllNodes().filter(({ view }) => LAYER_VIEW_PATTERN.test(view)).length;
      if (layerCount !== visibleLayers.count) visibleLayers = { count: layerCount, changedAt: Date.now() };
    });
  },
  registerEventHandler: (handler: SendViewEvent) => {
    sendViewEvent = handler;
  },
  measure: (_node: ViewNode, callback: (...frame: number[]) => void) => callback(0, 0, 360, 40, 0, 0),
  measureInWindow: (_node: ViewNode, callback: (...frame: number[]) => void) => callback(0, 0, 360, 40),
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

const getNodeWithDescendants = (node: ViewNode): ViewNode[] => [node, ...node.children.flatMap(getNodeWithDescendants)];
const getAllNodes = () => rootNodes.flatMap(getNodeWithDescendants);
const getText = ({ view, props, children }: ViewNode): string =>
  view === 'RCTRawText' ? String(props.text) : children.map(getText).join(' ');
/** Replaces non-breaking spaces and hyphens with ordinary ones. */
const normalizeText = (text: unknown) =>
  String(text).replaceAll('\u00a0', ' ').replaceAll('\u2011', '-').replace(/\s+/g, ' ');
const getAccessibleName = (node: ViewNode) => normalizeText(node.props.accessibilityLabel ?? getText(node)).trim();

/** Returns true if a sheet or dialog has been rendered but is not visible yet. */
export const isModalOpening = () =>
  getAllNodes().some(({ view, handle }) => view === MODAL_VIEW_NAME && !appearedAtByView.has(handle));

/**
 * Returns the names that a screen reader announces for the text fields. `accessibilityLabelledBy` refers to the view
 * that contains the name. Without it, the screen reader would read the field's text or placeholder instead.
 */
export const readFieldNames = () =>
  getAllNodes()
    .filter(({ view }) => view === 'AndroidTextInput')
    .map(({ props }) => getAllNodes().find((node) => node.props.nativeID === props.accessibilityLabelledBy))
    .map((label) => label && normalizeText(getText(label)));

export const readScreen = () => normalizeText(rootNodes.map(getText).join(' '));
export const countViews = (view: string) => getAllNodes().filter((node) => node.view === view).length;

/**
 * Taps the last button whose name begins with `name`. Returns false if there is no such button, or if the app would
 * ignore the tap because the button or its screen has just appeared.
 */
export function tap(name: string): boolean {
  const button = getAllNodes().findLast((node) => node.props.onClick && getAccessibleName(node).startsWith(name));
  const appearedAt = button && appearedAtByView.get(button.handle);
  if (!appearedAt || Date.now() < Math.max(appearedAt, visibleLayers.changedAt) + TAP_IGNORE_PERIOD_MS) return false;
  sendViewEvent(button.handle, 'topClick', {});
  return true;
}

/** Types into the last text field. Returns false if there is no text field. */
export function type(text: string): boolean {
  const field = getAllNodes().findLast(({ view }) => view === 'AndroidTextInput');
  if (field) sendViewEvent(field.handle, 'topChange', { text, eventCount: 1, target: field.tag });
  return field !== undefined;
}
