export function TrainingDetailScreen() {
  return null;
}
