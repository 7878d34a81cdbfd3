/** The services behind one address, by the first part of their paths. */
export const MANAGER = '/api/qel-trs-manager';
export const MANAGER_V1 = '/api/qel-trs-manager/qelTrsManager/v1';
export const AUTH = '/api/qel-auth-service/qelauth/v1';
export const GATEWAY = '/api/qel-zun-gateway/gateway/zun-proxy';
export const OPTION_ORDERS = '/api/qel-order-service';
export const OPTION_ENQUIRIES = '/api/qel-trading-service/v2';
export const OPTION_TRADES = '/api/qel-common-service/qelcommondata/v1';
export const OPTION_CONFIG = '/api/qel-option-config/protect/v2';
export const SOCKETS = '/api/ws-trs-manager';
