/*
 * Plays the plugin's speech calls without a microphone. The reported devices and the callbacks of
 * the start are kept between calls, and the answer is worked out only at the end, so
 * `phone.sentence` may still change while the app listens.
 */
import { type SpeechResult, type VoiceDeviceEntry, errorAnswer, isErrorAnswer } from '../speech/engine';
import { interpret } from '../speech/interpreter';
import type { PluginAnswer, SimulatedPhone } from './simulated-phone';

type SpeechOperation = 'reportDevices' | 'startSpeech' | 'endSpeech';

/** The speech engine of the simulated phone: whatever is said, it hears `phone.sentence`. */
export function speechAnswers(phone: SimulatedPhone): { [K in SpeechOperation]: PluginAnswer<K> } {
  let devices: VoiceDeviceEntry[] = [];
  let started: { ok: (answer: string) => void; error: (error: unknown) => void } | undefined;

  const hear = (): SpeechResult =>
    phone.speechAnswer ??
    (phone.sentence.trim() ? interpret(phone.sentence, devices) : errorAnswer('没有听到声音。'));

  return {
    reportDevices: ([list], ok) => {
      devices = list as VoiceDeviceEntry[];
      ok(undefined);
    },
    startSpeech: (_, ok, error) => (started = { ok, error }),
    endSpeech: (_, ok, error) => {
      if (!started) return;
      const answer = hear();
      const text = JSON.stringify(answer);
      // iOS answers through the callbacks of the start, with JSON text. Android answers through
      // those of the end, as an object unless it is an error.
      if (phone.kind === 'ios') started[isErrorAnswer(answer) ? 'error' : 'ok'](text);
      else if (isErrorAnswer(answer)) error(text);
      else ok(answer);
      started = undefined;
    },
  };
}
