import { sdkNamespace } from '../../namespace';
import { innerFrameCalls } from './inner-frame-calls';
import { syncSDKParams } from './parameter-sync';
import { resourceStorage } from './resource-storage';
import { statisticsReports } from './statistics-reports';
import { installStorageProvider } from './storage-provider';

/** Gives this window its ways to the inner frame and to what is kept there for all. */
export function installInnerFrameAccess(): void {
  const namespace = sdkNamespace();
  installStorageProvider();
  Object.assign(namespace.utils!, { resource_storage: resourceStorage, syncSDKParams, ...innerFrameCalls });
  namespace.stats = statisticsReports;
}
