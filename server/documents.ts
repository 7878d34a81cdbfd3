/**
 * Builds the HTML page for a legal text or an uploaded file, and holds the questions and answers
 * of the help section. `documentPage` looks for a built-in text first, then for a file id, and
 * otherwise shows a "not found" line. The title passes through `escapeHtml`, which turns a
 * character such as "<" into "&#60;" in a single pass, so the ampersands it inserts aren't escaped
 * again. The built-in texts and the help answers are markup already and are used as they stand.
 */
const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Headings and texts go into the page unescaped and in this order, so a literal "<" or "&" in them
 * has to be written as a character reference.
 */
const DOCUMENTS: Record<string, { title: string; sections: [heading: string, text: string][] }> = {
  serviceAgreement: {
    title: '服务协议',
    sections: [
      [
        '一、协议的接受',
        '您在注册、登录或使用本应用前，应当认真阅读并充分理解本协议。您勾选同意并继续使用，即视为接受本协议的全部内容。',
      ],
      [
        '二、账户与安全',
        '您应当妥善保管登录密码、交易密码及验证码。凡使用您的账户与密码进行的操作，均视为您本人的操作。如发现账户异常，请立即修改密码并联系客服。',
      ],
      [
        '三、行情与交易',
        '本应用展示的行情仅供参考，可能因网络原因出现延迟。委托以系统最终确认的结果为准，委托提交成功不代表已经成交。',
      ],
      ['四、费用', '交易费用、融资利息及其他费用以您签署的合约和公示的费率为准，并在相应账户中扣收。'],
      [
        '五、协议的变更',
        '我们可能根据法律法规或业务需要修订本协议，修订后将在应用内公告。您继续使用即视为接受修订后的协议。',
      ],
    ],
  },
  privacyPolicy: {
    title: '隐私政策',
    sections: [
      [
        '一、我们收集的信息',
        '为完成实名认证与开户，我们会收集您的姓名、证件信息、联系方式、银行账户信息以及身份验证视频。',
      ],
      ['二、信息的使用', '上述信息仅用于身份核验、账户管理、交易结算、风险控制以及履行法定义务。'],
      ['三、设备权限', '相机与相册权限用于上传证件和凭证，位置权限用于登录安全校验。您可以随时在系统设置中关闭。'],
      ['四、信息的保护', '我们采用加密传输与访问控制等措施保护您的信息，未经您的同意，不会向无关第三方提供。'],
      ['五、您的权利', '您可以查询、更正您的个人信息，也可以注销账户。注销后我们将依法删除或匿名化处理相关信息。'],
    ],
  },
  riskDisclosure: {
    title: '风险揭示书',
    sections: [
      ['一、市场风险', '标的价格波动可能导致您的持仓出现亏损，极端情况下亏损可能超过已缴纳的保证金。'],
      ['二、杠杆风险', '收益互换业务具有杠杆效应，在放大收益的同时也会放大亏损。'],
      ['三、追加保证金风险', '当账户风险指标触及预警线时，您可能需要追加保证金；未能及时追加的，合约可能被提前终止。'],
      ['四、流动性风险', '停牌、涨跌停或成交清淡时，您的委托可能无法成交。'],
    ],
  },
};

/** The page behind "/pdf.html": one of our documents by name, or an uploaded file by its id. */
export function documentPage(reference: { name?: string; id?: string }, title: string): string {
  // An absent name becomes an empty key, which has no entry, so the id decides. If both a known
  // name and an id are given, the name wins.
  const document = DOCUMENTS[reference.name ?? ''];
  // Uses `||` rather than `??`, so that an empty title also falls back to the document's own
  // title, and then to the general one.
  const shownTitle = title || document?.title || '文件预览';
  // Encoding keeps the id a single query value: "a&b" becomes "a%26b". Quotation marks are encoded
  // too, so the id can't end the attribute it is placed in below.
  const file = `/api/qel-trs-manager/attachment/download?id=${encodeURIComponent(reference.id ?? '')}`;
  // The image inside the object element is its fallback: a browser shows it only when it can't
  // display the file as an object. Both point to the same address.
  const body = document
    ? document.sections.map(([heading, text]) => `<h2>${heading}</h2><p>${text}</p>`).join('')
    : reference.id
      ? `<object data="${file}" width="100%" height="720"><img src="${file}" alt="" width="100%"></object>`
      : '<p>未找到该文件，请稍后重试。</p>';
  // `body` is inserted as it is because it is finished markup; escaping it would show the tags as
  // text. The title is plain text and is escaped in both places.
  return `<!doctype html><html lang="zh-CN"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1"><title>${escapeHtml(shownTitle)}</title>
<style>body{max-width:720px;margin:0 auto;padding:20px;font:15px/1.8 sans-serif;color:#333}h1{font-size:20px;text-align:center}h2{font-size:16px;margin-top:24px}</style>
</head><body><h1>${escapeHtml(shownTitle)}</h1>${body}</body></html>`;
}

/** Frequent questions, in the order their categories are shown. */
export const helpEntries = [
  {
    category: '账户与安全',
    question: '忘记登录密码怎么办？',
    answer: '<p>在登录页点击<b>忘记密码</b>，通过手机号或邮箱验证身份后即可重新设置。</p>',
  },
  {
    category: '账户与安全',
    question: '登录密码和交易密码有什么区别？',
    answer:
      '<p>登录密码用于登录应用；交易密码为 6 位数字，用于确认下单、转账等操作。</p><ul><li>资金账号与每个交易账户各有一个交易密码。</li><li>请勿使用生日、连续数字等容易猜到的组合。</li></ul>',
  },
  {
    category: '出入金',
    question: '入金多久到账？',
    answer:
      '<p>提交入金申请并上传转账凭证后，工作人员将在<b>一个工作日</b>内完成复核。境内转账通常当日到账，境外汇款一般需要 1 至 3 个工作日。</p>',
  },
  {
    category: '出入金',
    question: '为什么出金金额小于账户余额？',
    answer: '<p>冻结资金以及持仓占用的保证金不能提取，最大可提金额以出金页面显示为准。</p>',
  },
  {
    category: '交易',
    question: '交易时间是什么时候？',
    answer:
      '<ul><li>沪深市场：9:30–11:30，13:00–15:00</li><li>香港市场：9:30–12:00，13:00–16:00</li><li>美国市场：21:30–次日 4:00（北京时间）</li></ul>',
  },
  {
    category: '交易',
    question: '委托为什么被拒绝？',
    answer:
      '<p>常见原因有：</p><ol><li>可用购买力不足；</li><li>价格超出涨跌幅限制；</li><li>标的不在可交易范围内；</li><li>触发风控规则。</li></ol><p>具体原因可在委托详情中查看。</p>',
  },
  {
    category: '场外期权',
    question: '如何询价？',
    answer:
      '<p>在期权页面选择标的、结构与期限并填写名义本金，提交后交易对手会在几分钟内报价。报价有效期内可直接下单。</p>',
  },
];
