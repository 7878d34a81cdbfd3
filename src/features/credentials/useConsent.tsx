import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CustomAlert } from '@/components/CustomAlert';
import { AgreeDoc } from './AgreeDoc';

/**
 * Asks the user to accept the documents before a request is sent. Render `prompt` on the screen; `ask` resolves to the
 * answer. Opening a document to read it first counts as "no".
 */
export function useConsent() {
  const [question, setQuestion] = useState<{ answer: (agrees: boolean) => void }>();
  const ask = () => new Promise<boolean>((answer) => setQuestion({ answer }));
  const end = (agrees: boolean) => {
    setQuestion(undefined);
    question?.answer(agrees);
  };
  const prompt = (
    <CustomAlert
      visible={question !== undefined}
      onClose={() => end(false)}
      config={{
        title: '提示',
        content: (
          <View style={styles.documents}>
            <AgreeDoc onOpen={() => end(false)} />
          </View>
        ),
        buttons: [
          { text: '取消', style: 'cancel' },
          { text: '同意', style: 'primary', onPress: () => end(true) },
        ],
      }}
    />
  );
  return { ask, prompt };
}

const styles = StyleSheet.create({ documents: { alignItems: 'center' } });
