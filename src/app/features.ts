/**
 * Each feature registers what it brings: views, layouts, action cases, services. These files are
 * loaded at the start, so they hold no views themselves.
 */
import '@/actions/errorScreens/register';
import '@/actions/register';
import '@/pages/root/register';
import '@/widgets/register';
