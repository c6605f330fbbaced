import type texts from '../../assets/i18n/zh_CN.json';

/** The translation section `CONTROL` in the current language, as callers hand it over. */
export type ControlTexts = (typeof texts)['CONTROL'];
