/*
 * Turns the last two characters of a text into a month's name, reading the language setting anew
 * at each call.
 */
import { Pipe, type PipeTransform, inject } from '@angular/core';
import { StaticVariable } from '../../core/static-variable';
import { CommonService } from '../../services/common.service';
import { StorageService } from '../../services/storage.service';

/**
 * Split at the spaces, so no name may contain one.
 */
const NAMES = {
  zh_CN: '一月份 二月份 三月份 四月份 五月份 六月份 七月份 八月份 九月份 十月份 十一月份 十二月份',
  en_US: 'January February March April May June July August September October November December',
};

/** The name of the month that a text such as "201903" ends with. Follows the language, hence impure. */
@Pipe({ name: 'monthPipe', pure: false })
export class MonthPipe implements PipeTransform {
  private readonly storageService = inject(StorageService);
  private readonly commonService = inject(CommonService);

  transform(yearMonth: string | null | undefined): string {
    const month = String(yearMonth ?? '').slice(-2);
    const names = NAMES[this.isEnglish() ? 'en_US' : 'zh_CN'].split(' ');
    // "201903" gives "03", hence index 2 and March. "13" finds no name and stays "13"; an ending
    // that is not two digits also comes back as it is.
    return /^\d\d$/.test(month) ? (names[Number(month) - 1] ?? month) : month;
  }

  private isEnglish(): boolean {
    const setting = this.storageService.get(this.commonService.languageKey);
    return (setting === 'auto' ? StaticVariable.sysLang : setting) === 'en_US';
  }
}
