import { LottieView } from '@/designsystem/animation/LottieView';
import { tesselDimension } from '@/designsystem/tokens/tesselDimension';
import { requireAsset } from '@/platform/assets/requireAsset';

const size = tesselDimension.normalizeHorizontal(25);

/** Stands in for what was tapped while its action runs. */
export function ActionLoader() {
  return (
    <LottieView
      source={requireAsset('ACTION_LOADER_LOTTIE')}
      loop
      autoPlay
      width={size}
      height={size}
    />
  );
}
