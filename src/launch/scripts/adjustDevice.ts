import type { DeviceFlags } from './page.ts';

export interface DeviceAdjustment {
  device: DeviceFlags;
  bodyClasses: string[];
}

/**
 * What the launch address says of the device beats what the detector found, so that an author
 * can preview a course as a phone or a tablet shows it. `devicepreview` beats `deviceType`.
 */
export function adjustDevice(
  detected: DeviceFlags,
  params: Record<string, string>,
  isClassic: boolean,
): DeviceAdjustment {
  return isClassic ? adjustClassic(detected, params) : adjustTouchable(detected, params);
}

function adjustTouchable(detected: DeviceFlags, params: Record<string, string>): DeviceAdjustment {
  const { deviceType, devicepreview, phone } = params;
  let device = detected;
  if (deviceType !== undefined) {
    device = flagsOf(deviceType === 'phone', deviceType === 'tablet');
  }
  if (devicepreview !== undefined) {
    device = flagsOf(phone === '1', devicepreview === '1' && phone === undefined);
  }
  const bodyClasses: string[] = [];
  if (device.any) bodyClasses.push('is-touchable-tablet');
  if (device.phone) bodyClasses.push('is-touchable-phone');
  return { device, bodyClasses };
}

/** The classic theme tells by body classes alone; the flags stay as detected. */
function adjustClassic(device: DeviceFlags, { deviceType }: Record<string, string>) {
  if (!device.any && deviceType === undefined) return { device, bodyClasses: [] };
  const isPhone = device.phone || deviceType === 'phone';
  return { device, bodyClasses: ['is-mobile', isPhone ? 'is-phone' : 'is-tablet'] };
}

function flagsOf(phone: boolean, tablet: boolean): DeviceFlags {
  return { phone, tablet, any: phone || tablet };
}
