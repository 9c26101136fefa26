import type { DotLottieReact } from '@lottiefiles/dotlottie-react';
import { Asset } from 'expo-asset';

export type Player = typeof DotLottieReact;

let loading: Promise<Player> | undefined;

/** The browser's animation player. After a failure the next animation tries anew. */
export function loadPlayer(): Promise<Player> {
  loading ??= load().catch((error: unknown) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

async function load(): Promise<Player> {
  const [{ DotLottieReact, setWasmUrl }, program] = await Promise.all([
    import('@lottiefiles/dotlottie-react'),
    fetchProgram(),
  ]);
  // Left to fetch its program itself, the player turns to hosts of its own when that fails.
  setWasmUrl(URL.createObjectURL(program));
  return DotLottieReact;
}

async function fetchProgram(): Promise<Blob> {
  const asset = Asset.fromModule(require('@lottiefiles/dotlottie-web/dist/dotlottie-player.wasm'));
  const response = await fetch(asset.uri);
  if (!response.ok) {
    throw new Error(`The animation player answers ${response.status}`);
  }
  return new Blob([await response.arrayBuffer()], { type: 'application/wasm' });
}
