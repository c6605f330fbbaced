import { LoggerConfig } from '../platform/logger';

LoggerConfig.enableConsoleLog = false;

// What the app loads ahead, unasked, must have arrived before a file's environment is taken down.
afterAll(async () => {
  vi.useRealTimers();
  await vi.dynamicImportSettled();
});
