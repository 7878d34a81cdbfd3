/*
 * Offers the tenors from the system configuration and submits the chosen one as a renewal. The
 * configuration is requested again whenever the page gains focus, so the offer can change after a
 * choice was made. The choice is therefore looked up in the current tenors on each render, and
 * `findObstacle` compares the submitted terms with them once more.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { CustomTagPicker } from '@/components/CustomTagPicker';
import { FieldsCard } from '@/components/FieldsCard';
import { useOnFocus } from '@/components/hooks/useOnFocus';
import { useQuietColor } from '@/components/hooks/useQuietColor';
import { SendingPage } from '@/components/SendingPage';
import { Toast } from '@/components/Toast';
import { useAppStore } from '@/stores/app';
import { usePageAccount } from '../../components/usePageAccount';
import { renewal } from '../operations';
import { useApplication } from '../useApplication';
import { tenorOptions } from './tenorOptions';

/** The application to extend a contract. */
export function ApplicationRenewal() {
  const { partyName = '--', initialContractDate = '--', expireContractDate = '--' } = usePageAccount();
  const options = useAppStore(({ systemConfig }) => systemConfig.systemVariable.CONTRACT_TENOR_OPTIONS);
  useOnFocus(() => void useAppStore.getState().getSystemConfigHandle('always'));
  // The raw choice, which may no longer be on offer. Show and send `renewPeriod` instead.
  const [picked, pick] = useState('ONE_MONTH');
  const tenors = tenorOptions(options);
  // Undefined if the tenors don't contain the choice. Should 'ONE_MONTH' be absent, for example,
  // the picker starts with nothing selected and a press asks for a choice instead of submitting.
  const renewPeriod = tenors.find(({ value }) => value === picked)?.value;
  // The check reads the terms being submitted and not `picked`, which may have changed since. A
  // returned text names the obstacle; undefined means there is none.
  const application = useApplication(renewal, {
    findObstacle: (terms) =>
      tenors.some(({ value }) => value === terms.renewPeriod) ? undefined : '所选续约时长已不可用，请重新选择',
  });
  const noteColor = useQuietColor();
  return (
    <SendingPage
      title={renewal.title}
      sending={application}
      onSubmit={() => void (renewPeriod ? application.submit({ renewPeriod }) : Toast.show('请选择续约时长'))}
    >
      <FieldsCard
        list={[
          { label: '账户信息', value: partyName },
          { label: '合约日期', value: `${initialContractDate} 至 ${expireContractDate}` },
        ]}
      />
      <FieldsCard
        title="续约时长"
        list={[
          { type: 'custom', content: <CustomTagPicker options={tenors} value={renewPeriod} onChange={pick} /> },
          {
            type: 'custom',
            content: <Text style={[styles.note, { color: noteColor }]}>续约成功后，将在原期限上增加续约时长</Text>,
          },
        ]}
      />
    </SendingPage>
  );
}

const styles = StyleSheet.create({ note: { marginTop: 12, fontSize: 13, lineHeight: 20 } });
