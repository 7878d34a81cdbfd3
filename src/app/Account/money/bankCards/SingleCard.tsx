/*
 * Builds the page of a single bank card, from the route's parameters down to the rows of buttons.
 * BankManagement finds the newest record of the card and hands it to SingleCard, which draws it
 * and starts the changes. Number, status and currencies are handled by the same hooks as in the
 * list of cards, but here the full number replaces the masked one in place, and the status switch
 * sits directly in its row. Only the currencies open a card dialog.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/Button';
import { CustomHeader } from '@/components/CustomHeader';
import { copyToClipboard } from '@/components/copyToClipboard';
import { Icon, type IconName } from '@/components/Icon';
import { globalFont } from '@/components/styles';
import { Toast } from '@/components/Toast';
import { CURRENCY_OPTIONS } from '@/config/currencies';
import { useRoute } from '@/navigation/useRoute';
import { useAccountStore } from '@/stores/account';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { isSameId } from '@/utils/id';
import type { BankCardProps } from './BankCard';
import { CardCurrencies } from './CardCurrencies';
import { groupedNumber, maskedNumber, shortBankName } from './cardTexts';
import { StatusSwitch } from './StatusSwitch';
import { useBankCards } from './useBankCards';
import { useCardChange } from './useCardChange';
import { useCardNumber } from './useCardNumber';

/** The page of one bank card. */
export function BankManagement() {
  // The record is the one the previous page had when it navigated here, so it may be older than
  // the server's.
  const { bankDetail, partyId } = useRoute<'BankManagement'>().params;
  const backgroundColor = useGlobalStore((state) => state.colors.secondBackground);
  const partyCode = useAccountStore((state) => state.capitalSummary.partyCode);
  const { cards, freshness } = useBankCards(partyId);
  // The record from the route fills the page until the list is loaded, and also stays if the list
  // doesn't contain the card. Once found, the loaded record wins, so a changed status or currency
  // shows up here after a reload.
  const card = cards?.find(({ bankAccountId }) => isSameId(bankAccountId, bankDetail.bankAccountId)) ?? bankDetail;
  return (
    <View style={[styles.page, { backgroundColor }]}>
      <CustomHeader isBack leftComponent="银行卡管理" />
      <ScrollView contentContainerStyle={styles.content}>
        <SingleCard card={card} partyId={partyId} partyCode={partyCode} freshness={freshness} />
      </ScrollView>
    </View>
  );
}

/** A bank card with its holder, and a row each for its number, status and currencies. */
export function SingleCard(props: BankCardProps) {
  const { card, partyCode } = props;
  const { bankAccount, availableCurrency, enabled } = card;
  const colors = useGlobalStore((state) => state.colors);
  const bankName = useAppStore((state) => shortBankName(card, state.bankList));
  const number = useCardNumber(partyCode);
  // One change for the switch, the edit button and the currency dialog: while any of them is
  // sending, the others wait too.
  const change = useCardChange(props);
  // Also serves as the key of CardCurrencies, so opening it turns the key from "false" to "true"
  // and resets the selection.
  const [isEditing, setEditing] = useState(false);
  // Both forms separate their groups by single spaces, on which the number is split below. With
  // 6222000012345678, the full form has the groups 6222, 0000, 1234 and 5678, and the masked one
  // has three groups of asterisks before 5678. A missing number reads as dashes once revealed.
  const shownNumber = number.isShown ? groupedNumber(bankAccount) || '--' : maskedNumber(bankAccount);
  // The groups are separate texts so that a long number wraps between them, while the label on
  // their parent lets screen readers read it as one. They are keyed by index because the masked
  // groups are equal and would clash as keys. The copy button exists only while the number is
  // revealed, and it removes the spaces from the number.
  return (
    <View style={styles.blocks}>
      <View style={[styles.card, { backgroundColor: colors.background }]}>
        <View style={styles.head}>
          <Icon name="bank" size={24} color={colors.textLink} />
          <Text style={[styles.bank, { color: colors.text }]}>{bankName}</Text>
        </View>
        <View accessible accessibilityLabel={`卡号 ${shownNumber}`} style={styles.number}>
          {shownNumber.split(' ').map((group, index) => (
            <Text key={index} style={[styles.group, { color: colors.text }]}>
              {group}
            </Text>
          ))}
        </View>
        <View style={styles.bottom}>
          <Text style={[styles.holder, { color: colors.textSecondary }]}>{card.bankAccountName}</Text>
          <Text style={[styles.currencies, { color: colors.textSecondary }]}>{availableCurrency?.join('  ')}</Text>
        </View>
      </View>
      <View style={[styles.rows, { backgroundColor: colors.background }]}>
        <Row icon="eye" text="查看卡号">
          {number.isShown && bankAccount && (
            <Action title="复制卡号" onPress={() => copyToClipboard(bankAccount.replace(/\s/g, ''), '复制成功')} />
          )}
          {number.isShown ? (
            <Action title="隐藏" onPress={number.hide} />
          ) : (
            <Action title="查看" loading={number.pending} onPress={number.show} />
          )}
        </Row>
        <Row icon="setting" text="银行卡状态">
          <StatusSwitch enabledText="正常" card={card} change={change} />
        </Row>
        <Row icon="globe" text="银行卡币种">
          <Action
            title="编辑"
            loading={change.pending}
            onPress={() => (enabled ? setEditing(true) : Toast.fail('请先启用银行卡'))}
          />
        </Row>
      </View>
      <CardCurrencies
        key={String(isEditing)}
        visible={isEditing}
        onClose={() => setEditing(false)}
        options={CURRENCY_OPTIONS}
        confirmText="确认"
        change={change}
        {...props}
      />
    </View>
  );
}

/**
 * The text takes all the free width, which pushes the controls to the end of the row.
 */
function Row({ icon, text, children }: { icon: IconName; text: string; children: ReactNode }) {
  const colors = useGlobalStore((state) => state.colors);
  return (
    <View style={styles.row}>
      <Icon name={icon} size={20} color={colors.textSecondary} />
      <Text style={[styles.rowText, { color: colors.text }]}>{text}</Text>
      {children}
    </View>
  );
}

/**
 * The small secondary button of the rows; its props can't change the type or size.
 */
const Action = (props: { title: string; loading?: boolean; onPress: () => unknown }) => (
  <Button type="secondary" size="small" {...props} />
);

/**
 * In the bottom line of the card only the holder's name may shrink, so a long name wraps and the
 * currencies keep their width.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { padding: 12 },
  blocks: { gap: 12 },
  card: { gap: 20, padding: 20, borderRadius: 12 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  // without `minWidth: 0`, browsers don't wrap long words
  bank: { flex: 1, minWidth: 0, fontSize: 18, lineHeight: 26, fontWeight: '500' },
  number: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 16 },
  group: { ...globalFont.numberMedium, fontSize: 22, lineHeight: 32 },
  bottom: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between', gap: 12 },
  holder: { flexShrink: 1, minWidth: 0 },
  currencies: { flexShrink: 0 },
  rows: { paddingHorizontal: 16, borderRadius: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 56 },
  rowText: { flex: 1, fontSize: 15, lineHeight: 22 },
});
