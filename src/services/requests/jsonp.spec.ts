/*
 * Checks that a script-form answer is accepted only as a single call around JSON, and that scripts
 * sharing a callback name run in turn, each answer reaching its own caller.
 */
import { readScriptForm, runScript } from './jsonp';

describe('readScriptForm', () => {
  it.each(['show({"status":0})', 'show&&show({"status":0})', ' show && show( {"status":0} );\n'])(
    'reads %j',
    (text) => expect(readScriptForm(text, 'show')).toEqual({ status: 0 }),
  );

  // The pattern takes everything up to the last bracket, so in the third text
  // `{"status":0}),alert(1` is handed to JSON.parse, which throws.
  it.each([
    'other({"status":0})',
    'alert&&show({"status":0})',
    'show({"status":0}),alert(1)',
    'show(alert(1))',
    'alert(1);show({"status":0})',
    '{"status":0}',
  ])('refuses %j', (text) => expect(() => readScriptForm(text, 'show')).toThrow());
});

describe('runScript', () => {
  afterEach(() => void vi.restoreAllMocks());

  it('gives each caller its own answer though all answers call the same function', async () => {
    const loading: HTMLScriptElement[] = [];
    // Nothing is loaded; the test itself plays the scripts.
    vi.spyOn(document.head, 'append').mockImplementation((script) => {
      loading.push(script as HTMLScriptElement);
    });
    const answer = (script: number, value: string) => {
      vi.spyOn(document, 'currentScript', 'get').mockReturnValue(loading[script]);
      (window as unknown as Record<string, (v: string) => void>)['show'](value);
    };
    const lost = runScript('https://map.example/lost', 'show', 50);
    const first = runScript('https://map.example/1', 'show', 5000);
    const second = runScript('https://map.example/2', 'show', 5000);
    await expect(lost).rejects.toMatchObject({ name: 'TimeoutError' });
    // The first request starts only once the lost one has timed out.
    await vi.waitUntil(() => loading.length === 2);
    // The function now belongs to script 1, so a call from script 0 is ignored.
    answer(0, 'too late');
    answer(1, 'one');
    expect(await first).toBe('one');
    await vi.waitUntil(() => loading.length === 3);
    answer(2, 'two');
    expect(await second).toBe('two');
    expect(loading.map(({ src }) => src.at(-1))).toEqual(['t', '1', '2']);
  });
});
