/** The steps between things. Users read the number and scale it themselves. */
export const tesselSpacing = {
  xxxx_small: '2px',
  xxx_small: '4px',
  xx_small: '8px',
  x_small: '12px',
  small: '16px',
  medium: '20px',
  large: '32px',
  x_large: '36px',
  xx_large: '40px',
  xxx_large: '48px',
  xxxx_large: '60px',
};
