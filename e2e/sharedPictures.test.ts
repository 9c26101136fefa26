import sharp from 'sharp';
import { expect, test } from './fixtures.ts';

test('each button of a row shares its own picture, whole though it is drawn out of sight', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/design');
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  const shared: Buffer[] = [];
  for (const name of ['Share a picture', 'Share another']) {
    await page.getByRole('button', { name }).click();
    await expect(sheet.getByText(name)).toBeVisible();
    const address = (await sheet.getByAltText('Picture').getAttribute('src')) ?? '';
    const picture = sharp(Buffer.from(address.split(',')[1] ?? '', 'base64'));
    // The screen has two pixels for each point.
    expect(await picture.metadata()).toMatchObject({ format: 'jpeg', width: 600, height: 400 });
    shared.push(await picture.raw().toBuffer());
    await sheet.getByRole('button', { name: 'Close' }).click();
  }
  expect(shared[0]?.equals(shared[1] ?? Buffer.of())).toBe(false);
});
