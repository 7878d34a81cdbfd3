/*
 * Defines the risk questionnaire as a form for form.ts, and turns its answers into a risk level.
 * `question` gives answers the keys A to D in the order listed, and `riskLevel` reads a key's
 * position back as points. The order of the answers is therefore part of the scoring: swapping two
 * of them changes results without any error.
 */
import type { FormValues } from '@/services/http/api/applications';
import { error, type Form, needed, warning } from './form';

/** Answers from low to high risk tolerance; the letter is the key. */
const question = (code: string, text: string, answers: string[]) =>
  needed('radio', code, text, {
    allowableValueMap: Object.fromEntries(answers.map((answer, index) => [LETTERS[index] ?? '', answer])),
  });

const LETTERS = ['A', 'B', 'C', 'D'];
const LEVELS = ['C1', 'C2', 'C3', 'C4', 'C5'];
/**
 * The scored questions, by field code. A code that matches no field would add 0 points yet still
 * raise the maximum. Debts and products aren't scored.
 */
const QUESTIONS = ['incomeSource', 'investedShare', 'experience', 'horizon', 'lossReaction', 'targetReturn'];

export const riskAssessmentForm: Form = {
  showProgressBar: true,
  pages: [
    {
      name: '财务状况',
      fields: () => [
        question('incomeSource', '1、您的主要收入来源是？', [
          '退休金或救济金',
          '工资、劳务报酬',
          '生产经营所得',
          '投资收益',
        ]),
        question('investedShare', '2、您可用于投资的资产占家庭总资产的比例是？', [
          '低于10%',
          '10%至30%',
          '30%至60%',
          '60%以上',
        ]),
        needed('tagPicker', 'hasDebts', '3、您是否有尚未清偿的大额债务？', {
          dataType: 'BOOLEAN',
          defaultValue: 'false',
          allowableValueMap: { true: '是', false: '否' },
        }),
      ],
      // Only a warning, so the customer can go on with debts.
      check: ({ hasDebts }) =>
        String(hasDebts) === 'true' ? [warning('hasDebts', '您有尚未清偿的大额债务，请审慎参与杠杆交易。')] : [],
    },
    {
      name: '投资经验',
      fields: () => [
        question('experience', '4、您的投资经验可以描述为？', [
          '几乎没有投资经验',
          '主要投资存款、国债',
          '投资过股票、基金',
          '投资过期权、期货等衍生品',
        ]),
        needed('tagPicker', 'products', '5、您投资过哪些产品？（可多选）', {
          multipleSelection: true,
          allowableValueMap: { FUND: '基金', STOCK: '股票', BOND: '债券', DERIVATIVE: '衍生品', NONE: '均未投资过' },
        }),
        needed('nextRadio', 'experienceConfirmed', '本人确认以上经验属实'),
      ],
      // "None" is fine alone, but together with any other product it is an error.
      check: ({ products }) =>
        Array.isArray(products) && products.length > 1 && products.includes('NONE')
          ? [error('products', '“均未投资过”不能与其他选项同时选择')]
          : [],
    },
    {
      name: '投资目标',
      fields: () => [
        question('horizon', '6、您计划的投资期限是？', ['1年以下', '1至3年', '3至5年', '5年以上']),
        question('lossReaction', '7、您能承受的最大亏损是？', ['不能承受亏损', '10%以内', '10%至30%', '超过30%']),
        question('targetReturn', '8、您的投资目标是？', ['资产保值', '稳健增长', '较高收益', '高收益，愿意承担高风险']),
      ],
    },
  ],
};

/** "C1" (lowest risk tolerance) to "C5" (highest). */
export function riskLevel(answers: FormValues): string {
  // A missing or unknown answer has index -1, which `Math.max` raises to 0, so it counts like an
  // A.
  const points = QUESTIONS.reduce((sum, code) => sum + Math.max(0, LETTERS.indexOf(String(answers[code]))), 0);
  // Six questions of at most 3 points each give 18.
  const most = QUESTIONS.length * (LETTERS.length - 1);
  // Splits the range into five equal parts: six B answers make 6 points, 6 / 18 * 5 = 1.67, so
  // index 1 and "C2". Full marks give 5, one past the end, which `Math.min` brings back to "C5".
  return LEVELS[Math.min(LEVELS.length - 1, Math.floor((points / most) * LEVELS.length))] ?? 'C1';
}
