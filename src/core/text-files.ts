/*
 * Fetches the JSON file of the requested language from the app's own assets and passes the parsed
 * texts on as an observable.
 */
import { Injectable } from '@angular/core';
import type { TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { from } from 'rxjs';

/** One file of texts for each language. */
@Injectable()
export class TextFiles implements TranslateLoader {
  getTranslation(language: string) {
    return from(
      fetch(`./assets/i18n/${language}.json`).then((file) => file.json() as Promise<TranslationObject>),
    );
  }
}
