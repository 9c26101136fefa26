/*
 * Defines how each icon looks, as a main colour and a list of shapes that are either lines or
 * filled areas. Small helpers build the common forms from shared glyphs, and a few icons spell out
 * their own paths or layers. The finished table is plain data, which `iconSource` writes out as
 * the module the app imports. An edit here therefore reaches the app only after that module is
 * made again.
 */
import type { IconDrawing, IconShape } from '../../../src/assets/icons/iconDrawing.ts';
import type { IconName, LocalIconName } from '../../../src/assets/icons/iconNames.ts';
import { box, sparkle } from '../geometry.ts';
import { palette } from '../palette.ts';
import { line, mark, solid } from './glyphs.ts';

const { ink, white, violet, grey } = palette;

/**
 * Ink is the default, so only icons of another colour name one: `line.bell` with white gives
 * BellLight. No width is set here; an icon that needs its own width goes through `layered`.
 */
function lined(glyph: string, color: string = ink): IconDrawing {
  return { color, shapes: [{ line: glyph }] };
}

/**
 * Works like `lined`, but the glyph is the outline of an area to fill. Glyphs from `solid` belong
 * here and those from `line` don't, since an open stroke encloses no proper shape.
 */
function filled(glyph: string, color: string = ink): IconDrawing {
  return { color, shapes: [{ area: glyph }] };
}

/**
 * Keeps the shapes in the order given. `tiled` and `badge` rely on this and pass the ground first,
 * so that the glyph comes after what it lies on.
 */
function layered(color: string, ...shapes: IconShape[]): IconDrawing {
  return { color, shapes };
}

/** A violet glyph on a pale tile. The ways to pay or to request money are shown like this. */
function tiled(glyph: string): IconDrawing {
  // The tile names its own pale colour, while the glyph names none and leaves violet as the colour
  // of the whole drawing.
  return layered(violet, { area: solid.tile, color: palette.mist }, { line: glyph });
}

/** A filled badge with a mark on it. */
function badge(ground: string, color: string, glyph: string, markColor: string): IconDrawing {
  // Here the ground goes without a colour of its own and the mark has one, the reverse of `tiled`.
  // The green checkbox on a light square passes the tint as ground and the full green as mark.
  return layered(color, { area: ground }, { line: glyph, width: 2, color: markColor });
}

/**
 * The stroke is set to 4, twice the width of a badge's mark.
 */
const brandMark = layered(violet, { line: mark, width: 4 });

/**
 * The key type joins both unions of names, so a name without a drawing, or a drawing without a
 * known name, doesn't compile. A name doesn't settle the look: BankBlue is violet, and Copy and
 * SmallCopyIcon are the same drawing. Check the call before reusing an icon for its colour. Glyphs
 * are shared too, so a change to `line.copy` alters each icon that uses it. Values must stay plain
 * data without quotes inside their texts, because `literal` turns them into source by replacing
 * characters.
 */
export const drawings: Record<IconName | LocalIconName, IconDrawing> = {
  Back: lined(line.arrowLeft),
  Torch: lined(line.torch, white),
  Upload: lined(line.upload),
  Alert: lined(line.alertTriangle, palette.amber),
  ChevronUp: lined(line.chevronUp),
  CheckboxGreen: badge(solid.circle, palette.success, line.tick, white),
  Copy: lined(line.copy),
  PlusInsideCircle: lined(line.plusCircle),
  LogoMark: brandMark,
  Gift: lined(line.gift),
  BankNote: lined(line.bankNote),
  FileSearch: lined(line.fileSearch),
  UserCircle: lined(line.userCircle),
  ErroredIcon: badge(solid.circle, palette.red, 'M8.5 8.5l7 7M15.5 8.5l-7 7', white),
  History: lined(line.history),
  Scanner: lined(line.scanLine),
  ScannerWindow: layered(white, { line: line.square, width: 1 }),
  CancelBlackImage: lined(line.cross, '#000000'),
  GalleryImage: lined(line.gallery, white),
  CopyIcon: lined(line.copy, violet),
  NavBackIcon: lined(line.chevronLeft),
  LightGreenCheckbox: badge(solid.square, palette.successTint, line.tick, palette.success),
  Pointer: filled(line.pointer),
  BottomCard: filled(solid.card),
  Deposit: lined(line.deposit),
  TravelBook: lined(line.book),
  ScannerBorder: layered(white, { line: line.corners, width: 1 }),
  QRWithScanner: layered(white, { line: line.corners }, { line: line.qrSmall, width: 1.25 }),
  QRScannerBorderFull: layered(
    white,
    { line: box(4, 4, 16, 16, 2.5), width: 0.5 },
    { line: line.corners, width: 1.25 },
  ),
  BellLight: lined(line.bell, white),
  UserCircleLight: lined(line.userCircle, white),
  NoteIcon: lined(line.sendNote),
  CreditCard: lined(line.card),
  UserUpLight: lined(line.userUp, white),
  SelfPay: lined(line.selfPay),
  SmallCopyIcon: lined(line.copy),
  PlusInsideSquare: lined(line.plusSquare),
  UserCircleDark: lined(line.userCircle),
  DownloadSolidDark: filled(solid.download),
  DownloadDark: lined(line.download),
  HelpCircleDark: lined(line.helpCircle),
  TopRightArrow: lined(line.arrowUpRight),
  DotsVertical: filled(solid.dots),
  BankDark: lined(line.bank),
  ChevronRightLight: lined(line.chevronRight, white),
  PlusInsideCircleBlue: lined(line.plusCircle, violet),
  QuestionSquareLight: lined(line.questionSquare, white),
  SpeedometerLight: lined(line.speedometer, white),
  SettingsLight: lined(line.sliders, white),
  GearLight: lined(line.gear, white),
  DepositNew: lined(line.safe),
  CreditCardSolidDark: filled(solid.card),
  BankSolidDark: filled(solid.bank),
  ChevronRightDark: lined(line.chevronRight),
  SimCard: lined(line.sim),
  CreditCardBlue: filled(solid.card, violet),
  BankBlue: lined(line.bank, violet),
  PasscodeDark: lined(line.passcode),
  PasscodeLockDark: lined(line.passcodeLock),
  AlertSquareRed: lined(line.alertSquare, palette.red),
  EditDark: lined(line.edit),
  LinkDark: lined(line.link),
  ToggleRightDark: lined(line.toggle),
  UserRightDark: lined(line.userRight),
  UserLeftDark: lined(line.userLeft),
  MessageQuestionCircleDark: lined(line.messageQuestion),
  DeleteDark: lined(line.trash),
  AnnotationInfoDark: lined(line.annotationInfo),
  ShieldTickDark: lined(line.shieldTick),
  LogoutDark: lined(line.logout),
  AlertSquareWhite: lined(line.alertSquare, white),
  RequestMoneyMobile: tiled(
    'M8.8 5.5h6.4a1.3 1.3 0 0 1 1.3 1.3v10.4a1.3 1.3 0 0 1-1.3 1.3H8.8a1.3 1.3 0 0 1-1.3-1.3V6.8a1.3 1.3 0 0 1 1.3-1.3zM11.3 16h1.4',
  ),
  RequestMoneyContact: tiled(
    'M12 6a2.6 2.6 0 1 1 0 5.2A2.6 2.6 0 0 1 12 6zM6.8 17.8a5.2 5.2 0 0 1 10.4 0',
  ),
  RequestMoneyVpa: tiled(
    'M14.4 12a2.4 2.4 0 1 1-4.8 0 2.4 2.4 0 0 1 4.8 0zM14.4 9.6v3.2a1.7 1.7 0 0 0 3.4 0V12a5.8 5.8 0 1 0-2.3 4.6',
  ),
  ShareDark: lined(line.share),
  LinkV2Dark: lined(line.linkFlat),
  ChevronDownDark: lined(line.chevronDown),
  VerifiedMerchantGreen: badge(solid.seal, palette.success, line.tick, white),
  MessageTextSquareSolidDark: filled(solid.messageText),
  PhoneSolidDark: filled(solid.phone),
  BankSolidBlue: filled(solid.bank, violet),
  SearchDark: lined(line.search),
  UserSquareFaded: filled(solid.userSquare, grey),
  UserSquareSolidDark: filled(solid.userSquare),
  PhoneFaded: filled(solid.phone, grey),
  BankFaded: filled(solid.bank, grey),
  BankBoldSolidDark: filled(solid.bank),
  PhoneBoldSolidDark: filled(solid.phone),
  PurpleQr: lined(line.qr, violet),
  BackWhite: lined(line.arrowLeft, white),
  HelpCircleLight: lined(line.helpCircle, white),
  Unmute: lined(line.unmute, white),
  Mute: lined(line.mute, white),
  DynamicQRRepublicDay: layered(
    white,
    { line: line.qrSmall, width: 1.25 },
    { line: 'M4 8.5V6.5A2.5 2.5 0 0 1 6.5 4h2M15.5 4h2A2.5 2.5 0 0 1 20 6.5v2', color: '#FF9933' },
    {
      line: 'M20 15.5v2a2.5 2.5 0 0 1-2.5 2.5h-2M8.5 20h-2A2.5 2.5 0 0 1 4 17.5v-2',
      color: palette.leaf,
    },
  ),
  ZeniBenefitsLogo: layered(
    violet,
    { line: 'M5 9.5h9.5l-9.5 9.5h9.5', width: 3.5 },
    { area: sparkle(18.5, 6, 4.2), color: palette.leaf },
  ),
  Edit: lined(line.edit, violet),
  BankNotePink: lined(line.bankNote, palette.pink),
  Flash: filled(solid.flash, palette.amber),
  RechargeHistory: lined(line.phoneClock),

  ChevronDown: lined(line.chevronDown),
  Invest: lined(line.invest),
  PlusInCircleIcon: lined(line.plusCircle),
};
