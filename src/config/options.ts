import { table } from './table';

// What the option services' codes are called. A code that a table lacks shows as it came, unless noted.

interface Look {
  text: string;
  color: string;
}

/** States of an option order. */
export const OPTION_ORDER_STATES = table<string, Look>({
  ORDERED: { text: '待确认', color: '#6C5CE7' },
  CONFIRMED: { text: '已确认', color: '#00B894' },
  COMPLETED: { text: '已成交', color: '#00CEC9' },
  CANCELLED: { text: '已撤单', color: '#E17055' },
  MODIFICATION_PENDING_CONFIRM: { text: '修改待确认', color: '#FFA726' },
  ORDERED_MODIFICATION_PENDING_APPROVAL: { text: '修改待确认', color: '#FF9F43' },
  CONFIRMED_MODIFICATION_PENDING_APPROVAL: { text: '修改待确认', color: '#F39C12' },
  PENDING_APPROVAL: { text: '取消待确认', color: '#A29BFE' },
  EXPIRED: { text: '已过期', color: '#FD79A8' },
  EXITED: { text: '已出场', color: '#FDCB6E' },
  HEDGED: { text: '对冲中', color: '#55A3FF' },
  HEDGED_BLOCKED: { text: '对冲终止', color: '#FF7675' },
});

/** What an order does: open or close a position, or an event in a position's life. */
export const OPTION_ORDER_TYPES = table<string, Look>({
  OPEN: { text: '开仓', color: '#4ECDC4' },
  SETTLE: { text: '结算', color: '#FFA726' },
  UNWIND: { text: '平仓', color: '#FF6B6B' },
  COUPON: { text: '派息', color: '#9C88FF' },
  PERIOD_SETTLE: { text: '期间结算', color: '#9C88FF' },
  EXTENSION: { text: '展期', color: '#9C88FF' },
  DIVIDENDS_SETTLE: { text: '分红结算', color: '#9C88FF' },
});

/** How an order enters the market, or leaves it. */
export const ENTRY_WAYS = table({
  MARKET_ORDER: '市价',
  LIMITED_ORDER: '限价',
  TWAP: 'TWAP',
  VWAP: 'VWAP',
  CLOSING_PRICE: '收盘价',
  OPENING_CALL_AUCTION: '开盘集合竞价',
  CLOSING_CALL_AUCTION: '收盘集合竞价',
});

/** States of one line of an enquiry. */
export const ENQUIRY_STATES = table<string, Look>({
  CREATED: { text: '未报价', color: '#FD5001' },
  REPLIED: { text: '已报价', color: '#E9A70D' },
  ORDERED: { text: '已下单', color: '#00B89A' },
  CANCELLED: { text: '已取消', color: '#B2B7BD' },
});

/** Products on which customers can ask for quotes. Unused, and stays. */
export const OPTION_PRODUCTS = table({
  RAINBOW_VANILLA_BEST: '最优彩虹香草',
  RAINBOW_VANILLA_WORST: '最廉彩虹香草',
  VANILLA: '香草结构',
  SNOW_BALL: '雪球结构',
  AIRBAG_OPTION_INQUIRY_FEE: '安全气囊（询期权费）',
  AIRBAG_PARTICIPATION_RATE_BEFORE_KNOCK: '安全气囊（询上涨参与率）',
  AIRBAG_CAP_PRICE_INQUIRY: '安全气囊（询封顶价格）',
});

export const CONTRACT_STATES = table({ LIVE: '存续', CLOSE: '了结' });
