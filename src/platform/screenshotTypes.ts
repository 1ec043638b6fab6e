export type Screenshot = {
  filename: string;
  data: Uint8Array;
  contentType: string;
  /** A data URL, to show the screenshot on this device. */
  uri: string | null;
};
