/*
 * Mounts the banner, dialogs and toasts that lie over the pages. The small components here read
 * the stores, decide whether their overlay may appear, and pass it plain props. A press on the
 * banner's refresh goes the other way, to the news store and the heartbeat.
 */
import { useStore } from 'zustand';
import { GlobalCustomAlert } from '@/components/CustomAlert';
import { ToastLayer } from '@/components/Overlay';
import { CURRENT_ENV } from '@/config/buildSettings';
import { TradePasswordDialog } from '@/features/tradePassword/TradePasswordDialog';
import { triggerImmediateHeartbeat } from '@/services/realtime/heartbeat';
import { useAppStore } from '@/stores/app';
import { useGlobalStore } from '@/stores/global';
import { news } from '@/stores/realtime/news';
import { outdated } from '@/stores/realtime/reloads';
import { DebugConsole } from '../DebugConsole';
import { useLoginFlag } from '../useLoginFlag';
import { ForcedLogoutModal } from './ForcedLogoutModal';
import { NetworkStatusBanner } from './NetworkStatusBanner';
import { NewVersionDialog } from './NewVersionDialog';
import { PasswordSaveAlert } from './PasswordSaveAlert';

/**
 * Everything that may cover a page. Each part subscribes to its own state, so that a change re-renders nothing else.
 */
export const Overlays = () => (
  <>
    <NetworkBanner />
    <NewVersion />
    <DebugConsole />
    <ForcedLogoutModal />
    <PasswordSaveAlert />
    <TradePasswordDialog />
    <GlobalCustomAlert />
    <ToastLayer />
  </>
);

/** Hidden without a login, since the heartbeat doesn't run then. */
function NetworkBanner() {
  const isLoggedIn = useGlobalStore((state) => state.loginStatus);
  // The login page hides the banner even while loginStatus is still true.
  const inLoginPage = useLoginFlag('nowInLoginPage');
  const heartbeatStatus = useAppStore((state) => state.heartbeatStatus);
  // Selects a boolean, so a change from one outdated entry to two doesn't re-render the banner.
  const isPageOutdated = useStore(outdated, ({ size }) => size > 0);
  if (!isLoggedIn || inLoginPage) return null;
  return <NetworkStatusBanner {...{ heartbeatStatus, isPageOutdated }} onRefresh={refresh} />;
}

/**
 * Asks for fresh data and a heartbeat together. The heartbeat's promise is returned because the
 * banner's button handles its rejection.
 */
function refresh() {
  news.emit({ topic: 'NOW' });
  return triggerImmediateHeartbeat();
}

/**
 * The dialog stays mounted with `visible` false as long as there is a version item. Development
 * builds never show it.
 */
function NewVersion() {
  const visible = useAppStore((state) => state.newVersionDialogVisible);
  const versionItem = useAppStore((state) => state.newVersionItem);
  const ignore = useAppStore((state) => state.ignoreNewVersion);
  if (!versionItem || CURRENT_ENV === 'development') return null;
  return <NewVersionDialog visible={visible} versionItem={versionItem} onClose={ignore} />;
}
