import { registerRootComponent } from 'expo';
import { TextInput } from 'react-native';

/** The least that the app's stack can put on a screen: what the app is measured against. */
const EmptyApp = () => <TextInput placeholder="空" />;

registerRootComponent(EmptyApp);
