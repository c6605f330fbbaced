/*
 * Lets the browser's recognition hear a sentence, and has the interpreter turn its text into
 * commands. `report` stores the devices that a sentence may name; before it, `listen` knows none.
 * The recognition's events then lead: results update the sentence, and an error or the end gives
 * the answer.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type SpeechEngine, type SpeechResult, type VoiceDeviceEntry, errorAnswer } from './engine';

/** What the app uses of the browser's `SpeechRecognition`. */
interface Recognition {
  lang: string;
  continuous: boolean;
  onresult: (event: SpeechRecognitionEvent) => void;
  onerror: (event: SpeechRecognitionErrorEvent) => void;
  onend: () => void;
  start(): void;
  stop(): void;
}
type Recognising = Partial<Record<'SpeechRecognition' | 'webkitSpeechRecognition', new () => Recognition>>;

const NOTHING_HEARD = 'VOICE.NOTHING_HEARD';
const FAILED = 'VOICE.RECOGNITION_FAILED';
const REASONS: Partial<Record<SpeechRecognitionErrorCode, string>> = {
  'not-allowed': 'VOICE.MICROPHONE_REFUSED',
  'audio-capture': 'VOICE.NO_MICROPHONE',
  'no-speech': NOTHING_HEARD,
  aborted: NOTHING_HEARD,
};

/** The engine of a plain browser: its own recognition hears the sentence, and the interpreter reads it. */
@Injectable({ providedIn: 'root' })
export class BrowserSpeech implements SpeechEngine {
  private readonly translate = inject(TranslateService);
  private devices: VoiceDeviceEntry[] = [];

  async report(_serialNum: string, devices: VoiceDeviceEntry[]): Promise<void> {
    this.devices = devices;
    // Fetched now, so that the first sentence does not wait for it.
    await import('./interpreter');
  }

  listen(_serialNum: string, answer: (result: SpeechResult) => void): () => void {
    const fail = (reason: string) => answer(errorAnswer(this.translate.instant(reason)));
    const browser = window as Recognising;
    const Recognition = browser.SpeechRecognition ?? browser.webkitSpeechRecognition;
    // This answer comes before `listen` has returned, so the caller does not hold the function
    // that ends it yet.
    if (!Recognition) {
      fail('VOICE.NO_RECOGNITION');
      return () => undefined;
    }

    // A report that comes while the user speaks replaces the field, but not the list for this
    // sentence.
    const { devices } = this;
    let sentence = '';
    let hasFailed = false;
    const recognition = new Recognition();
    recognition.lang = this.translate.getCurrentLang() === 'en_US' ? 'en-US' : 'zh-CN';
    // The button ends the sentence, not a pause for thought.
    recognition.continuous = true;
    // Each event brings the results from the start of the session, so the sentence is built anew.
    // Appending would repeat its earlier parts.
    recognition.onresult = ({ results }) => {
      sentence = Array.from(results, (result) => result[0].transcript)
        .join('')
        .trim();
    };
    recognition.onerror = ({ error }) => {
      hasFailed = true;
      fail(REASONS[error] ?? FAILED);
    };
    // Also follows an error, which has been answered by then. It can come before the caller ends
    // the speech.
    recognition.onend = () => {
      if (hasFailed) return;
      if (!sentence) return fail(NOTHING_HEARD);
      import('./interpreter').then(
        ({ interpret }) => answer(interpret(sentence, devices)),
        () => fail(FAILED),
      );
    };
    recognition.start();
    // Unlike `abort`, this still lets the browser deliver what it has heard before `onend`
    // answers.
    return () => recognition.stop();
  }
}
