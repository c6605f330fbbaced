/** What the app expects of the native shell around it; see `docs/native-shell.md`. */
export default {
  // The same as `packageId` in the settings of the release.
  appId: 'com.corveltamsen.vantro2',
  appName: 'Home climate',
  webDir: 'dist/release/browser',
  plugins: {
    // The app hides it once it knows which page to show.
    SplashScreen: { launchAutoHide: false },
    // The app makes room for the keyboard itself.
    Keyboard: { resize: 'none' },
  },
};
