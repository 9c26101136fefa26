/**
 * Each feature registers what it brings: views, layouts, action cases, services. These files are
 * loaded at the start, so they hold no views themselves. An import by name would load them only when
 * that name is first used.
 */
import '@/accounts/register';
import '@/actions/register';
import '@/appPin/register';
import '@/contacts/register';
import '@/credentials/register';
import '@/db/register';
import '@/deviceBinding/register';
import '@/forms/register';
import '@/history/register';
import '@/launch/register';
import '@/logout/register';
import '@/navigation/bottomTabConfig';
import '@/npci/npciEvents';
import '@/ownCode/register';
import '@/pages/register';
import '@/partnerCards/register';
import '@/payees/register';
import '@/payments/register';
import '@/polling/register';
import '@/receipt/register';
import '@/recharge/register';
import '@/scan/home/register';
import '@/scan/page/register';
import '@/search/register';
import '@/sharing/register';
import '@/splitPage/register';
import '@/supportChat/register';
import '@/upiLite/register';
import '@/webPages/register';
import '@/widgets/register';
