/**
 * Each feature registers its views, layouts, action cases and upcalls. These files are loaded at
 * the start, so they don't import the views themselves. The imports have no names, because a file
 * that is imported by name is only loaded when the name is first used.
 */
import '@/money/accounts/register';
import '@/serverPages/actions/register';
import '@/entry/appPin/register';
import '@/people/contacts/register';
import '@/money/credentials/register';
import '@/db/register';
import '@/entry/deviceBinding/register';
import '@/serverPages/forms/register';
import '@/money/history/register';
import '@/entry/launch/register';
import '@/entry/logout/register';
import '@/navigation/bottomTabConfig';
import '@/npci/npciEvents';
import '@/money/ownCode/register';
import '@/serverPages/pages/register';
import '@/outside/partnerCards/register';
import '@/people/payees/register';
import '@/money/payments/register';
import '@/serverPages/polling/register';
import '@/money/receipt/register';
import '@/money/recharge/register';
import '@/money/scan/home/register';
import '@/money/scan/page/register';
import '@/people/search/register';
import '@/serverPages/sharing/register';
import '@/serverPages/splitPage/register';
import '@/outside/supportChat/register';
import '@/money/upiLite/register';
import '@/serverPages/webPages/register';
import '@/serverPages/widgets/register';
