/*
 * Checks how the store's answers and events become the app's own update states, with the update
 * library replaced by a small fake. The fake returns whatever mockAnswer holds at each check. It
 * keeps the two listeners that registerUpdateListener attaches, so a test plays the store by
 * calling them, which works only after that registration. What the app reports is gathered through
 * listenToUpdates.
 */
import { loadAs } from '@/testing/phoneVariants';

const mockStart = jest.fn(async () => undefined);
let mockAnswer: unknown;
let mockTellStatus: (event: unknown) => void;
let mockTellChoice: (result: unknown) => void;
jest.mock('sp-react-native-in-app-updates', () => ({
  __esModule: true,
  IAUAvailabilityStatus: { AVAILABLE: 2, UNAVAILABLE: 1, DEVELOPER_TRIGGERED: 3 },
  IAUInstallStatus: {
    PENDING: 1,
    DOWNLOADING: 2,
    INSTALLED: 4,
    FAILED: 5,
    CANCELED: 6,
    DOWNLOADED: 11,
  },
  IAUUpdateKind: { FLEXIBLE: 0 },
  default: class {
    checkNeedsUpdate = async () => mockAnswer;
    startUpdate = mockStart;
    addStatusUpdateListener = (listener: typeof mockTellStatus) => {
      mockTellStatus = listener;
    };
    addIntentSelectionListener = (listener: typeof mockTellChoice) => {
      mockTellChoice = listener;
    };
  },
}));

/**
 * The module compares Platform.OS once, while it loads, so it is required inside the callback and
 * not imported at the top.
 */
const load = (system: 'android' | 'ios') =>
  loadAs(system, () => require('./appUpdate') as typeof import('./appUpdate'));
const wanted = { minimumVersion: 70, stalenessThresholdDays: 7 };
/**
 * Sits exactly on both limits of `wanted`, 70 and 7, so lowering either value by 1 must turn the
 * offer down.
 */
const update = {
  updateAvailability: 2,
  isFlexibleUpdateAllowed: true,
  versionCode: 70,
  dayStaleness: 7,
};

// A missing dayStaleness counts as 0 days, which is below 7. The row with nothing but availability
// 3 shows that a running download is recognised without the other fields.
test.each([
  ['android', { other: update }, 'UpdateAvailable'],
  ['android', { other: { ...update, dayStaleness: 6 } }, 'UpdateNotAvailable'],
  ['android', { other: { ...update, dayStaleness: undefined } }, 'UpdateNotAvailable'],
  ['android', { other: { ...update, versionCode: 69 } }, 'UpdateNotAvailable'],
  ['android', { other: { ...update, isFlexibleUpdateAllowed: false } }, 'UpdateNotAvailable'],
  ['android', { other: { ...update, updateAvailability: 1 } }, 'UpdateNotAvailable'],
  ['android', { other: { updateAvailability: 3 } }, 'DeveloperTriggeredUpdateInProgress'],
  ['ios', { shouldUpdate: true, other: {} }, 'UpdateAvailable'],
  ['ios', { shouldUpdate: false, other: {} }, 'UpdateNotAvailable'],
] as const)('on %s, the store’s answer %j means %s', async (system, answer, availability) => {
  mockAnswer = answer;
  const { inAppUpdateModule } = load(system);
  expect(await inAppUpdateModule.checkUpdateAvailability(wanted)).toEqual({ availability });
});

test('a running download is not started again', async () => {
  const { inAppUpdateModule } = load('android');
  mockAnswer = { other: { updateAvailability: 3 } };
  await inAppUpdateModule.startUpdate(wanted);
  expect(mockStart).not.toHaveBeenCalled();
  mockAnswer = { other: update };
  await inAppUpdateModule.startUpdate(wanted);
  expect(mockStart).toHaveBeenCalledWith({ updateType: 0 });
});

test('a finished download is reported again at a later start, unless another download has begun', async () => {
  const { inAppUpdateModule, listenToUpdates } = load('android');
  const heard: unknown[] = [];
  const startAgain = async () => {
    mockAnswer = { other: { updateAvailability: 3 } };
    await inAppUpdateModule.startUpdate(wanted);
  };
  await inAppUpdateModule.registerUpdateListener();
  // Nobody listens yet, so what is heard below comes from the stored mark that this status leaves
  // behind.
  mockTellStatus({ status: 11 });
  listenToUpdates('', (event) => heard.push(event));
  await startAgain();
  expect(heard).toEqual([{ updateState: 'Downloaded' }]);

  // Starting a new download removes the mark first, so the next start finds none and the count
  // stays at 1.
  mockAnswer = { other: update };
  await inAppUpdateModule.startUpdate(wanted);
  await startAgain();
  expect(heard).toHaveLength(1);
});

test('listeners hear of the progress, and of the user’s refusal', async () => {
  const { inAppUpdateModule, listenToUpdates } = load('android');
  const heard: unknown[] = [];
  listenToUpdates('', (event) => heard.push(event));
  await inAppUpdateModule.registerUpdateListener();
  const sizes = { bytesDownloaded: 5, totalBytesToDownload: 10 };
  // Status 3 has no entry in the module's table of states and is dropped, so three events give two
  // reports.
  [2, 3, 11].forEach((status) => mockTellStatus({ status, ...sizes }));
  // The answers are texts that the module turns into numbers. '4' is not the cancelled status 6,
  // so only '6' is reported.
  ['4', '6'].forEach((result) => mockTellChoice(result));
  const told = { downloadedSize: 5, totalDownloadSize: 10 };
  expect(heard).toEqual([
    { updateState: 'Downloading', ...told },
    { updateState: 'Downloaded', ...told },
    { updateState: 'Cancelled' },
  ]);
});
