import { createEvent } from '@/utils/event';

/** Toast texts by status, for error responses without a message. */
const HttpStatusTextMap: Record<number, string> = {
  200: '服务器成功返回请求的数据',
  201: '新建或修改数据成功',
  202: '一个请求已经进入后台排队（异步任务）',
  204: '删除数据成功',
  400: '系统错误，请检查日志',
  401: '登录已失效，请重新登录',
  403: '用户权限不足，请联系管理员添加相关权限',
  404: '无法连接到服务器或请求的数据不存在，请检查服务器和应用程序是否正常运行',
  406: '请求的格式不可得',
  410: '请求的资源被永久删除',
  413: '上传的文件大小超过限制',
  422: '当创建一个对象时，发生一个验证错误',
  500: '服务器发生错误，请检查服务器',
  502: '网关错误',
  503: '服务维护中，请稍后再试',
  504: '网关超时',
};

/** An error response: a status outside 2xx. */
export interface Refusal {
  status: number;
  statusText: string;
  headers: Headers;
  /** The server's own text, '' when it gave none. */
  message: string;
  /** A server error with a text that may be about any fault, so the request may have been carried out. */
  mayBeDone?: boolean;
}

export async function readRefusal(response: Response): Promise<Refusal> {
  const { status, statusText, headers } = response;
  const refusal = { status, statusText, headers, message: '' };
  try {
    const body = JSON.parse(await response.text());
    const reason = body?.errorMessage || body?.message;
    if (!reason && body?.msg) return { ...refusal, message: String(body.msg), mayBeDone: status >= 500 };
    return { ...refusal, message: String(reason || '') };
  } catch {
    console.warn('解析错误响应失败');
    return refusal;
  }
}

export const refusalText = ({ status, message }: Pick<Refusal, 'status' | 'message'>): string =>
  message || HttpStatusTextMap[status] || '未知错误';

export const NETWORK_ERROR_TEXT = '当前网络异常，请检查网络连接';
export const LOGIN_EXPIRED_TEXT = '登录已过期，请重新登录';
export const TRADE_LOGIN_EXPIRED_TEXT = '当前交易账户登录已过期，请重新登录';

/** Without `seconds` the text stays as long as it takes to read. */
type FailureNotifier = (text: string, seconds?: number) => void;

let notify: FailureNotifier = () => {};

/** Registers the callback that shows toasts. Call it at start-up. */
export const setFailureNotifier = (notifier: FailureNotifier): void => {
  notify = notifier;
};

export const notifyFailure = (text: string, seconds?: number): void => notify(text, seconds);

const untoldFailures = createEvent();
/** Called for each failure for which the client has shown no toast (`noToastShown`). */
export const onUntoldFailure = untoldFailures.on;
export const reportUntoldFailure = (): void => untoldFailures.emit();
