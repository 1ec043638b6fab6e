/** A picture that the user has taken or chosen. `uri` is its address on this device. */
export type PickedImage = { uri: string; mimeType?: string };

export type PickerOptions = {
  mediaTypes: 'images'[];
  /** Lets the user select a part of the picture, with the aspect ratio `aspect`. */
  allowsEditing: boolean;
  aspect: [width: number, height: number];
  /** From 0 to 1. */
  quality: number;
  /** Includes the metadata of the picture, such as the time and place where it was taken. */
  exif: boolean;
};
