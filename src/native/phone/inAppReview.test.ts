import { inAppReviewModule } from './inAppReview';

const mockIsAvailable = jest.fn();
const mockRequest = jest.fn();
jest.mock('expo-store-review', () => ({
  isAvailableAsync: () => mockIsAvailable(),
  requestReview: () => mockRequest(),
}));

test.each([
  ['accepts the request', true, () => Promise.resolve(), ['SUCCESS']],
  ['fails', true, () => Promise.reject(new Error('No activity')), ['failed: ERROR']],
  ['is missing', false, () => Promise.resolve(), ['failed: ERROR']],
])('if the store %s, exactly one callback is called', async (_, isThere, request, ends) => {
  mockIsAvailable.mockResolvedValue(isThere);
  mockRequest.mockImplementation(request);
  const heard: string[] = [];
  await inAppReviewModule.triggerInAppReview(
    (state) => heard.push(state),
    (state) => heard.push(`failed: ${state}`),
  );
  expect(heard).toEqual(ends);
});
