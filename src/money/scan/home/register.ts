import { registerWidgetView } from '@/serverPages/pages/widgetViews';
import { QRScannerWidgetV2 } from './QRScannerWidgetV2';

// Heads the home page, with which most starts open.
registerWidgetView('QRCODE_SCANNER_WIDGET_V2', QRScannerWidgetV2);
