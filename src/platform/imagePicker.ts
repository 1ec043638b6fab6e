import * as Picker from 'expo-image-picker';
import type { PickedImage, PickerOptions } from './pickedImage';

const getFirstImage = ({ assets }: Picker.ImagePickerResult): PickedImage | null => assets?.[0] ?? null;

/** Asks the user for permission to use the camera, unless they have already decided. Returns true if it is granted. */
export const requestCameraPermission = async () => (await Picker.requestCameraPermissionsAsync()).granted;

/** Opens the camera. Returns null if the user takes no picture. */
export const takePicture = async (options: PickerOptions) => getFirstImage(await Picker.launchCameraAsync(options));

/** Lets the user choose a picture that is on the device. Returns null if they choose none. */
export const choosePicture = async (options: PickerOptions) =>
  getFirstImage(await Picker.launchImageLibraryAsync(options));
