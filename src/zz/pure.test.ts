// Checks plain arithmetic, without any import, rendering or platform code.
test('a', () => { expect(1 + 1).toBe(2); });
