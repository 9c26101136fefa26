import sharp from 'sharp';
import { expect, test } from './fixtures.ts';
import { press, takeSharedPicture } from './page.ts';

test('each button shares its own picture in full size, although it is drawn off the screen', async ({
  page,
}) => {
  await page.goto('/app/?page=/dev/design');
  const sheet = page.getByRole('dialog', { name: 'Share sheet' });
  const shared: Buffer[] = [];
  for (const name of ['Share a picture', 'Share another']) {
    await press(page, name);
    await expect(sheet.getByText(name)).toBeVisible();
    const picture = sharp(await takeSharedPicture(page));
    // The screen has two pixels for each point.
    expect(await picture.metadata()).toMatchObject({ format: 'jpeg', width: 600, height: 400 });
    shared.push(await picture.raw().toBuffer());
  }
  expect(shared[0]?.equals(shared[1] ?? Buffer.of())).toBe(false);
});
