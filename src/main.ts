import { mergeApplicationConfig } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from './core/app.component';
import { appConfig } from './core/app.config';
import { phoneKind, runsInShell } from './platform/phone';

/** A browser that was asked to play a phone gets one; everything else loads nothing of it. */
async function simulatedPhone() {
  const kind = phoneKind();
  if (runsInShell() || kind === 'browser') return [];
  const { simulateFor } = await import('./platform/simulated/simulate');
  return simulateFor(kind);
}

simulatedPhone()
  .then((providers) => bootstrapApplication(AppComponent, mergeApplicationConfig(appConfig, { providers })))
  .catch((error) => console.error(error));
