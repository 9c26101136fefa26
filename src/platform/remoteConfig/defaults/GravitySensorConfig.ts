/** Raise-to-scan on Android; the thresholds go to the native sensor. */
export interface GravitySensorConfig {
  readonly isEnabled: boolean;
  /** Whether the device's make and model must be on the allow list. */
  readonly shouldCheckAllowList: boolean;
  readonly xAxisThreshold: number;
  readonly yAxisThreshold: number;
  readonly subsequentYAxisThreshold: number;
  readonly zAxisThreshold: number;
  readonly minimumUpdateDifference: number;
  readonly subsequentDelta: number;
  readonly throttleInMillis: number;
}

export const DefaultGravitySensorConfig: GravitySensorConfig = Object.freeze({
  isEnabled: false,
  shouldCheckAllowList: true,
  xAxisThreshold: 10,
  yAxisThreshold: 6,
  subsequentYAxisThreshold: 7,
  zAxisThreshold: 10,
  minimumUpdateDifference: 0.5,
  subsequentDelta: 1,
  throttleInMillis: 0,
});
