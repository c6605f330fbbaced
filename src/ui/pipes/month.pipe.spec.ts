/*
 * Checks which month name comes out for a text and a language setting, and that the demonstration
 * reads a setting of its own.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { StaticVariable } from '../../core/static-variable';
import { MonthPipe } from './month.pipe';

describe('MonthPipe', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideTranslateService()] }));
  // The flag and the storage outlive a test and would change the language of the next.
  afterEach(() => {
    StaticVariable.isShowModel = false;
    localStorage.clear();
  });

  // Months 13 and 00 have no name, so their digits come back unchanged.
  it.each([
    ['201912', 'zh_CN', '', '十二月份'],
    ['201912', 'en_US', 'zh_CN', 'December'],
    ['201901', 'auto', 'en_US', 'January'],
    ['201913', 'en_US', '', '13'],
    ['201900', 'en_US', '', '00'],
    [undefined, 'zh_CN', '', ''],
  ])('names the month of %s with the setting %s on a phone in "%s"', (yearMonth, setting, phone, name) => {
    localStorage.setItem('translate', JSON.stringify(setting));
    StaticVariable.sysLang = phone;
    const pipe = TestBed.runInInjectionContext(() => new MonthPipe());
    expect(pipe.transform(yearMonth)).toBe(name);
  });

  it('follows the language of the demonstration there, not that of the account', () => {
    localStorage.setItem('translate', '"en_US"');
    StaticVariable.isShowModel = true;
    const pipe = TestBed.runInInjectionContext(() => new MonthPipe());
    expect(pipe.transform('201901')).toBe('一月份');
    localStorage.setItem('translateTryOnce', '"en_US"');
    // The same pipe answers in English now, which shows that it does not keep the language from
    // its first call.
    expect(pipe.transform('201901')).toBe('January');
  });
});
