export const PAGE_FETCH_PATH = 'api/qzt/1/page/fetch';
export const ACTION_PATH = 'api/qzt/1/action/view';
export const USER_STATE_PATH = '1/user/state';
export const SMS_PLAN_PATH = 'api/kv/1/upi/sms/v2/collect/metadata';
