/** Longer than the app's normal timeouts, to tell a slow server from one that doesn't answer. */
export const NETWORK_DIAGNOSTIC_PROBE_TIMEOUT_MS = 60_000;

export const NETWORK_DIAGNOSTIC_HTTP_TIMEOUT_HINT =
  '业务接口（HTTP）请求已超过 60 秒仍未收到服务端响应，已判定为超时。';
export const NETWORK_DIAGNOSTIC_WS_TIMEOUT_HINT = '通知通道（WebSocket）连接已超过 60 秒仍未建立，已判定为超时。';
