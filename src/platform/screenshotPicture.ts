export type Screenshot = {
  filename: string;
  data: Uint8Array;
  contentType: string;
  /** To show it on this phone. */
  uri: string | null;
};
