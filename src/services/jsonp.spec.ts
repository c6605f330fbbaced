import { readScriptForm } from './jsonp';

describe('readScriptForm', () => {
  it.each(['show({"status":0})', 'show&&show({"status":0})', ' show && show( {"status":0} );\n'])(
    'reads %j',
    (text) => expect(readScriptForm(text, 'show')).toEqual({ status: 0 }),
  );

  it.each([
    'other({"status":0})',
    'alert&&show({"status":0})',
    'show({"status":0}),alert(1)',
    'show(alert(1))',
    'alert(1);show({"status":0})',
    '{"status":0}',
  ])('refuses %j', (text) => expect(() => readScriptForm(text, 'show')).toThrow());
});
