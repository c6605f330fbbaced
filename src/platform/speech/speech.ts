import { InjectionToken, inject } from '@angular/core';
import { Phone } from '../phone';
import { BrowserSpeech } from './browser-speech';
import type { SpeechEngine } from './engine';
import { PluginSpeech } from './plugin-speech';

/** Hears a sentence and says what it asks of which devices. */
export const Speech = new InjectionToken<SpeechEngine>('Speech', {
  providedIn: 'root',
  factory: () => (inject(Phone).kind === 'browser' ? inject(BrowserSpeech) : inject(PluginSpeech)),
});
