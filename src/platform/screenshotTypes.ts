export type Screenshot = {
  filename: string;
  data: Uint8Array;
  contentType: string;
  /** A data URL, to show the screenshot in the app. */
  uri: string | null;
};
