/** The paths of the services. Not imported from the app, so that a typo there is noticed. */
export const MANAGER = '/api/qel-trs-manager';
export const MANAGER_V1 = `${MANAGER}/qelTrsManager/v1`;
export const OMS_GATEWAY = `${MANAGER_V1}/omsgateway`;
export const USER = `${MANAGER}/mgr/user`;
export const AUTH = '/api/qel-auth-service/qelauth/v1';
export const BACK_OFFICE = '/api/qel-zun-gateway/gateway/zun-proxy';
export const ORDER_SERVICE = '/api/qel-order-service';
export const TRADING_SERVICE = '/api/qel-trading-service/v2';
export const COMMON_DATA = '/api/qel-common-service/qelcommondata/v1';
export const OPTION_CONFIG = '/api/qel-option-config/protect/v2';
export const SOCKETS = '/api/ws-trs-manager';
