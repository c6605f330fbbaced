/** The value of a variable of the theme, such as "--accent": the chart library mixes colours and cannot read names. */
export function themeValue(name: `--${string}`): string {
  return getComputedStyle(document.documentElement).getPropertyValue(name).trim();
}

/** What a chart looks like where its own description says nothing: hardly any grid, no frame, no label under 12 px. */
export function chartTheme(): object {
  const words = { color: themeValue('--text-quiet'), fontFamily: themeValue('--font-text'), fontSize: 12 };
  const axis = (hasGrid: boolean) => ({
    axisLine: { show: false },
    axisTick: { show: false },
    axisLabel: words,
    nameTextStyle: words,
    splitLine: { show: hasGrid, lineStyle: { color: themeValue('--chart-grid'), type: [3, 4] } },
  });
  return {
    color: [themeValue('--chart-rated'), themeValue('--chart-actual')],
    textStyle: words,
    categoryAxis: axis(false),
    timeAxis: axis(false),
    valueAxis: axis(true),
    line: { smooth: true, lineStyle: { width: 3, cap: 'round' } },
    tooltip: {
      confine: true,
      padding: [2, 8],
      borderWidth: 0,
      borderRadius: 6,
      shadowColor: 'transparent',
      backgroundColor: themeValue('--text-main'),
      textStyle: { ...words, color: themeValue('--text-on-dark') },
      axisPointer: {
        z: 0,
        lineStyle: { color: themeValue('--surface-accent'), width: 24, type: 'solid', cap: 'round' },
      },
    },
  };
}
