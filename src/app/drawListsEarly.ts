/** Only needed in browsers. */
export function drawListsEarly(): void {}
