import { registerActionHandler } from '@/designsystem/button/actionHandler';
import { useActionHandler } from './useActionHandler';

registerActionHandler(useActionHandler);
