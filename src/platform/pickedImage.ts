/** A picture that she took or chose, by its address on this device. */
export type PickedImage = { uri: string; mimeType?: string };

export type PickerOptions = {
  mediaTypes: 'images'[];
  /** She may cut out the part that she wants, in the shape of `aspect`. */
  allowsEditing: boolean;
  aspect: [across: number, down: number];
  /** From 0 to 1. */
  quality: number;
  /** With the place and time where it was taken. */
  exif: boolean;
};
