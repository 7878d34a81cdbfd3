/** Where each back-end service begins. The service also decides how callers read its answers. */

/** Trade-account manager: answers with the payload itself. */
export const MANAGER = '/api/qel-trs-manager';
export const MANAGER_V1 = `${MANAGER}/qelTrsManager/v1`;
export const OMS_GATEWAY = `${MANAGER_V1}/omsgateway`;

/** Authentication: answers with a `ResultRecord`, also where the answer is a refusal. */
export const AUTH = '/api/qel-auth-service/qelauth/v1';
/** The manager's user management answers like the authentication service. */
export const USER = `${MANAGER}/mgr/user`;

/** Gateway to the back-office services: the payload itself, lists as `BackOfficePage`. */
export const BACK_OFFICE = '/api/qel-zun-gateway/gateway/zun-proxy';

/** Option orders, enquiries and configuration: the payload under `payLoad`, a refusal as `error`. */
export const ORDER_SERVICE = '/api/qel-order-service';
export const BROKER_ORDERS = `${ORDER_SERVICE}/v2/broker-orders`;
export const TRADING_SERVICE = '/api/qel-trading-service/v2';
export const OPTION_CONFIG = '/api/qel-option-config/protect/v2';

/** Option trades: the payload under a second `data`. */
export const COMMON_DATA = '/api/qel-common-service/qelcommondata/v1';
