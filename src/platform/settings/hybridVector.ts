/**
 * The initialisation vector for calls that are encrypted with the backend's public key: 16 bytes in
 * hexadecimal digits. It is not secret, but the backend has to use the same one.
 */
export const HYBRID_VECTOR = '6f1d0c5ab7e84392a1c65e90d3f8274b';
