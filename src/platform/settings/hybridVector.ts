/**
 * Initialisation vector of the calls that are encrypted for the backend's public key: 16 bytes in
 * hexadecimal digits. It is no secret, but the backend must use the same one.
 */
export const HYBRID_VECTOR = '6f1d0c5ab7e84392a1c65e90d3f8274b';
