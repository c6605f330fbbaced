/** Drawings are built in as text: `import power from '@mdi/svg/svg/power.svg' with { loader: 'text' }`. */
declare module '*.svg' {
  const drawing: string;
  export default drawing;
}
