/*
 * Provides two gallery entries for the people grid, one with payees and one with placeholders.
 * Both records come from the builders that the home page uses, and are built once, when the module
 * loads.
 */
import type { GalleryEntry } from '@/gallery/GalleryEntry';
import { fetchSelfPayData } from '@/platform/remoteConfig/getters';
import { CardSummaryList } from '@/serverPages/widgets/CardSummaryList';
import { toPayeeStaticDetails } from '../PayeeStaticDetails';
import {
  buildSuggestedVPAListShimmerData,
  buildSuggestedVPAListWidgetData,
} from './suggestedCards';

const payees = ['RAVI MENON', 'Meera Iyer', "Tara D'Souza-Venkataraman", 'Naina', 'Om'].map(
  (name) => toPayeeStaticDetails({ dataSyncStatus: true, vpa: `${name}@kavora`, name }, 0),
);
const selfPay = fetchSelfPayData();

/** This is the space that the gallery leaves at both sides. The grid computes its width from it. */
const layoutParams = { padding: '0px 28px' };

/**
 * The card for the user's own accounts comes first, so five payees make six cards, and seven
 * placeholders make eight, which fill two rows of four.
 */
export const gallery: GalleryEntry[] = [
  ['Paid last', buildSuggestedVPAListWidgetData(payees, selfPay)] as const,
  ['While nobody is known', buildSuggestedVPAListShimmerData(7, selfPay)] as const,
].map(([name, record]) => ({
  name,
  draw: () => <CardSummaryList widgetData={record} layoutParams={layoutParams} />,
}));
