/** Only browsers hold lists back. */
export function drawListsEarly(): void {}
