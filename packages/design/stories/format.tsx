import { type ComponentType, createElement, type ReactNode } from 'react';

export type StoryArgs = Record<string, unknown>;

export type StoryParameters = {
  /** "fullscreen" draws the story bare, as the whole screen. */
  layout?: 'fullscreen' | 'padded' | 'centered';
  /** The designer's note, in Polish. */
  notes?: string;
  background?: string;
  [other: string]: unknown;
};

type StoryMeta = {
  /** "Komponenty/Button": the first part picks the tab. */
  title: string;
  component?: ComponentType<never>;
  // Written as methods, so that a story may name the type of its own arguments.
  render?(args: StoryArgs): ReactNode;
  args?: StoryArgs;
  parameters?: StoryParameters;
};

export type Story = {
  /** Without it the name is made from the export name. */
  name?: string;
  render?(args: StoryArgs): ReactNode;
  args?: StoryArgs;
  parameters?: StoryParameters;
};

/** A component or list that a module publishes beside its stories. */
type Companion = ComponentType<never> | readonly unknown[];

/** One story file as one object literal: its keys name the stories, and their order is the order of the catalogue. */
export type StoryModule = { default: StoryMeta; [exportName: string]: Story | StoryMeta | Companion };

export type StoryEntry = {
  id: string;
  componentId: string;
  title: string;
  name: string;
  exportName: string;
  parameters: StoryParameters;
  args: StoryArgs;
  meta: StoryMeta;
  story: Story;
};

/** "Komponenty/Zdjęcie z tytułem" becomes "komponenty-zdjecie-z-tytulem". */
export const sanitize = (text: string) =>
  text
    .replace(/ł/g, 'l')
    .replace(/Ł/g, 'L')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

export const storyNameFromExport = (exportName: string) =>
  exportName
    .replace(/_/g, ' ')
    .replace(/([a-z])([A-Z])/g, '$1 $2')
    .replace(/([a-zA-Z])(\d)/g, '$1 $2')
    .replace(/(\d)([a-zA-Z])/g, '$1 $2')
    .trim();

/** Made from the export name, so a story can change its shown name and keep its address. */
export const toId = (title: string, exportName: string) =>
  `${sanitize(title)}--${sanitize(storyNameFromExport(exportName))}`;

const isStory = (member: [string, unknown]): member is [string, Story] =>
  typeof member[1] === 'object' && !Array.isArray(member[1]);

export function storyEntries(modules: StoryModule[]): StoryEntry[] {
  const ids = new Set<string>();
  return modules.flatMap(({ default: meta, ...members }) =>
    Object.entries(members)
      .filter(isStory)
      .map(([exportName, story]) => {
        const id = toId(meta.title, exportName);
        if (ids.has(id)) throw new Error(`Duplicate story id: ${id}`);
        ids.add(id);
        return {
          id,
          componentId: sanitize(meta.title),
          title: meta.title,
          name: story.name ?? storyNameFromExport(exportName),
          exportName,
          parameters: { ...meta.parameters, ...story.parameters },
          args: { ...meta.args, ...story.args },
          meta,
          story,
        };
      }),
  );
}

function DrawnStory({ entry: { args, meta, story } }: { entry: StoryEntry }) {
  if (story.render) return story.render(args);
  if (meta.render) return meta.render(args);
  return meta.component && createElement(meta.component as ComponentType<StoryArgs>, args);
}

/** A component of its own for each story, since its `render` may use hooks. */
export const renderStory = (entry: StoryEntry) => <DrawnStory key={entry.id} entry={entry} />;
