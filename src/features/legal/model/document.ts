export type LegalDocument = {
  title: string;
  /** major.minor; a changed text gets a new version and a new date. */
  version: string;
  /** The day from which this version applies, as yyyy-MM-dd. */
  updatedAt: string;
  /** Headings, numbered paragraphs, lists, tables and bold words in Markdown. */
  content: string;
};
