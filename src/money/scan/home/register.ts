import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { QRScannerWidgetV2 } from './QRScannerWidgetV2';

// Loaded at once, because the card is at the top of the home page, which most starts open.
registerWidgetView('QRCODE_SCANNER_WIDGET_V2', QRScannerWidgetV2);
