import { TestBed } from '@angular/core/testing';
import { Logger, LoggerConfig } from './logger';
import { simulate } from './simulated/simulate';
import { SimulatedPhone } from './simulated/simulated-phone';

describe('Logger', () => {
  beforeEach(() => void (LoggerConfig.platformReady = true));
  afterEach(() => void (LoggerConfig.platformReady = false));

  it('writes a dated line to the log file of a phone', async () => {
    const phone = new SimulatedPhone('android');
    TestBed.configureTestingModule({ providers: [simulate(phone)] });
    TestBed.inject(Logger).info('Hello', { name: 'Ann' }, new Error('gone'));
    await vi.waitFor(() =>
      expect(phone.log).toEqual([
        expect.stringMatching(/^\w{3} \w{3} \d\d \d{4} .*GMT.* {2}Hello,{"name":"Ann"},Error: gone$/),
      ]),
    );
  });

  it('has no file in a browser', () => {
    expect(() => TestBed.inject(Logger).info('Hello')).not.toThrow();
  });
});
