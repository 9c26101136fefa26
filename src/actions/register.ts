import { useActionHandler } from './useActionHandler';

import { registerActionHandler } from '@/designsystem/button/actionHandler';

registerActionHandler(useActionHandler);
