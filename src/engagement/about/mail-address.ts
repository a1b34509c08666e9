export interface DeviceInfo {
  readonly model?: string;
  readonly platform?: string;
  /** Of the phone's system. */
  readonly version?: string;
  readonly manufacturer?: string;
}

const deviceInfoText = ({ model = '', platform = '', version = '', manufacturer = '' }: DeviceInfo = {}): string =>
  `Model: ${model}, Platform: ${platform}, Version: ${version}, Manufacturer: ${manufacturer}`;

/** A link that begins a mail, below whose text stands what helps to find a fault. */
export function mailAddress(recipient: string, storeName: string, appVersion: string, device?: DeviceInfo): string {
  const body = ['\n\n---> Do Not Delete:', `${storeName} v.${appVersion},`, deviceInfoText(device), '<---'].join('\n');
  const [to, subject, text] = [recipient, storeName, body].map(encodeURIComponent);
  return `mailto:${to}?subject=${subject}&body=${text}`;
}
