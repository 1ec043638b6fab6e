import * as ImagePicker from 'expo-image-picker';
import type { ImagePickerOptions, PickedImage } from './pickedImage';

const getFirstImage = ({ assets }: ImagePicker.ImagePickerResult): PickedImage | null => assets?.[0] ?? null;

/** Asks for permission to use the camera, unless the user has already decided. Returns true if they have allowed it. */
export const requestCameraPermission = async () => (await ImagePicker.requestCameraPermissionsAsync()).granted;

/** Opens the camera. Returns null if the user cancels. */
export const takePicture = async (options: ImagePickerOptions) =>
  getFirstImage(await ImagePicker.launchCameraAsync(options));

/** Lets the user choose an image from the device. Returns null if they cancel. */
export const choosePicture = async (options: ImagePickerOptions) =>
  getFirstImage(await ImagePicker.launchImageLibraryAsync(options));
