import '@melvoras/design/kit/device/simulatedDevice';
import type { ImagePickerOptions, PickedImage } from './pickedImage';

/** Larger images are scaled down until their longer side has this length. */
const MAX_IMAGE_SIDE_PX = 1024;

const chooseImageFile = (shouldUseCamera: boolean) =>
  new Promise<File | null>((resolve) => {
    const fileInput = document.createElement('input');
    fileInput.type = 'file';
    fileInput.accept = 'image/*';
    if (shouldUseCamera) fileInput.capture = 'environment';
    fileInput.hidden = true;
    fileInput.onchange = fileInput.oncancel = () => {
      fileInput.remove();
      resolve(fileInput.files?.[0] ?? null);
    };
    // Safari deletes an input that is not part of the page, even while the user is still choosing an image.
    document.body.append(fileInput);
    fileInput.click();
  });

/**
 * Crops the image to the middle. On Android, the user selects this part themselves. The new image is smaller, and no
 * longer contains the location where the photo was taken.
 */
async function cropImageToAspectRatio(
  file: File,
  { aspect: [aspectWidth, aspectHeight], quality }: ImagePickerOptions,
): Promise<PickedImage> {
  const originalImage = await createImageBitmap(file);
  const cropScale = Math.min(originalImage.width / aspectWidth, originalImage.height / aspectHeight);
  const [cropWidth, cropHeight] = [aspectWidth * cropScale, aspectHeight * cropScale];
  const resizeFactor = Math.min(1, MAX_IMAGE_SIDE_PX / Math.max(cropWidth, cropHeight));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(cropWidth * resizeFactor);
  canvas.height = Math.round(cropHeight * resizeFactor);
  const cropLeft = (originalImage.width - cropWidth) / 2;
  const cropTop = (originalImage.height - cropHeight) / 2;
  canvas
    .getContext('2d')
    ?.drawImage(originalImage, cropLeft, cropTop, cropWidth, cropHeight, 0, 0, canvas.width, canvas.height);
  originalImage.close();
  return { uri: canvas.toDataURL('image/jpeg', quality), mimeType: 'image/jpeg' };
}

const createImagePicker = (shouldUseCamera: boolean) => async (options: ImagePickerOptions) => {
  const file = await chooseImageFile(shouldUseCamera);
  return file && cropImageToAspectRatio(file, options);
};

export const requestCameraPermission = async () => !globalThis.device?.cameraRefused;
export const takePicture = createImagePicker(true);
export const choosePicture = createImagePicker(false);
