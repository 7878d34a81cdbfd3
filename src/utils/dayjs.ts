import dayjs from 'dayjs';
import 'dayjs/locale/zh-cn';

dayjs.locale('zh-cn');

/** Import it from here: every text that it writes is shown to Chinese readers. */
export { dayjs };
