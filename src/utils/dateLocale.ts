import dayjs from 'dayjs';
import 'dayjs/locale/zh-cn';

// For the whole app, and set nowhere else: every text that dayjs writes is shown to Chinese readers.
dayjs.locale('zh-cn');
