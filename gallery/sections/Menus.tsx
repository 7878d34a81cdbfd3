/*
 * Shows a menu in two groups, a search field and the app logo. Each inner array of `menuListGroup`
 * is one group, and each entry brings its own label, icon and action.
 */
import { AppLogo } from '@/components/AppLogo';
import { MenuSelection } from '@/components/MenuSelection';
import { SearchInput } from '@/components/SearchInput';
import { sleepMs } from '@/utils/sleep';
import { Example, Examples } from '../Example';

export function Section() {
  return (
    <Examples>
      <Example name="MenuSelection: the second entry stays busy for two seconds">
        <MenuSelection
          menuListGroup={[
            [{ key: 'safety', label: '账号与安全', icon: 'safety', action: () => {} }],
            [
              {
                key: 'update',
                label: '检查更新',
                icon: 'refresh',
                extra: 'v 1.0.0',
                dot: true,
                // Returns the promise of the sleep, so the menu can tell when the action has
                // ended. The other actions return nothing.
                action: () => sleepMs(2000),
              },
              { key: 'long', label: '很长的菜单名称很长的菜单名称很长的菜单名称', icon: 'file', action: () => {} },
            ],
          ]}
        />
      </Example>
      <Example name="SearchInput">
        <SearchInput placeholder="搜索银行代码/名称" onSearch={() => {}} isCancel />
      </Example>
      <Example name="AppLogo">
        <AppLogo size={72} />
      </Example>
    </Examples>
  );
}
