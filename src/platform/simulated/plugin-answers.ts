/*
 * Gathers the default answers of the simulated plugin, including those for Bluetooth and speech.
 * They read the phone's state at each call, and some change it, so a test can steer them through
 * the phone.
 */
import { codeInPickedPicture } from '../camera/code-in-picture';
import type { PluginOperation } from '../net-udp-plugin';
import { bluetoothAnswers } from './bluetooth-devices';
import type { PluginAnswer, SimulatedPhone } from './simulated-phone';
import { speechAnswers } from './speech-answers';

const granted = (isGranted: boolean) => ({ code: isGranted ? 1 : 0 });

/** How the own plugin answers by default. Operations that are missing here do nothing and say that all went well. */
export function pluginAnswers(phone: SimulatedPhone): { [K in PluginOperation]?: PluginAnswer<K> } {
  return {
    ...bluetoothAnswers(phone),
    ...speechAnswers(phone),
    // Location services that are off outweigh the app's own allowance. Any name other than
    // location and camera gets the state of the microphone.
    checkIOSAuthorization: ([name], ok) => {
      if (name === 'location') ok(phone.locationServices ? phone.location : 'ServiceOff');
      else ok(name === 'camera' ? phone.camera : phone.microphone);
    },
    checkAndroidAuthorization: ([name], ok) => ok(granted(phone.has(name as 'CAMERA'))),
    isLocationEnabled: (_, ok) => ok({ isLocationEnabled: phone.locationServices }),
    getLocation: (_, ok) => ok({ altitude: 12 }),
    // With `albumCode` undefined a picture is really picked and read; a text is the answer itself,
    // and any other empty value fails.
    getAlbumQRCode: (_, ok, error) => {
      if (phone.albumCode === undefined) void codeInPickedPicture().then(ok, error);
      else if (phone.albumCode) ok(phone.albumCode);
      else error('No code was found');
    },
    writeLog: ([line]) => phone.log.push(String(line)),
    exitApp: (_, ok) => {
      phone.hasExited = true;
      ok(undefined);
    },
    // The operation stays unanswered until `close` is called, which then reports the home to the
    // app.
    sendNotification: ([title, content, , homeId], ok) => {
      const close = () => ok({ method: 'close', homeId: homeId as number });
      const notification = {
        title: String(title),
        content: String(content),
        homeId: homeId as number,
        close,
      };
      phone.notifications.push(notification);
      phone.events.notified.next(notification);
    },
    versionCheck: (_, ok, error) => (phone.storeVersion ? ok(phone.storeVersion) : error('false')),
    // Really fetches the address. A failed request or a reply that is not JSON goes to `error`; an
    // HTTP error status with a JSON body still counts as success.
    networkByIOS: ([address], ok, error) =>
      void fetch(String(address))
        .then((reply) => reply.json())
        .then(ok, error),
  };
}
