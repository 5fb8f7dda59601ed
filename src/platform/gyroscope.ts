/** In radians per second around the axis that runs up an upright phone. */
type OnRate = (rate: number) => void;

interface Asking {
  requestPermission?: () => Promise<'granted' | 'denied'>;
}

const samplingPeriod = 20;
const longestWait = 1000;
const radians = Math.PI / 180;

/**
 * Follows the device's rotation: 50 times a second, whatever pace the device has. Gives nothing when there is
 * no sensor or the user refuses it. Some devices only ask the user while a tap is being handled.
 */
export async function followGyroscope(onRate: OnRate): Promise<(() => void) | undefined> {
  const { DeviceMotionEvent: Motion } = globalThis as { DeviceMotionEvent?: Asking };
  if (!Motion) return undefined;
  try {
    if (Motion.requestPermission && (await Motion.requestPermission()) !== 'granted') return undefined;
  } catch {
    return undefined;
  }

  let rate: number | undefined;
  let begin = () => {};
  const sense = ({ rotationRate }: DeviceMotionEvent) => {
    // Browsers name the axes x, y and z; a device without the sensor sends a single empty event.
    if (typeof rotationRate?.beta !== 'number') return;
    rate = rotationRate.beta * radians;
    begin();
  };
  globalThis.addEventListener('devicemotion', sense);
  const stopSensing = () => globalThis.removeEventListener('devicemotion', sense);
  await new Promise<void>((resolve) => {
    begin = resolve;
    setTimeout(resolve, longestWait);
  });
  if (rate === undefined) {
    stopSensing();
    return undefined;
  }
  const sampling = setInterval(() => onRate(rate!), samplingPeriod);
  return () => {
    clearInterval(sampling);
    stopSensing();
  };
}
