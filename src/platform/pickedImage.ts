/** An image that the user has taken or chosen. `uri` is a file on this device, or a data URL in the browser. */
export type PickedImage = { uri: string; mimeType?: string };

export type ImagePickerOptions = {
  mediaTypes: 'images'[];
  /** True to let the user crop the image to the aspect ratio `aspect`. */
  allowsEditing: boolean;
  aspect: [width: number, height: number];
  /** JPEG quality, from 0 to 1. */
  quality: number;
  /** True to include the metadata of the photo, such as the time and location where it was taken. */
  exif: boolean;
};
