/*
 * Checks which text is returned when the service answers, refuses or gives no reply. The reads
 * share one storage and build on each other, so their order matters.
 */
import { TestBed } from '@angular/core/testing';
import { SessionFixture } from '../../testing/session-fixture';
import { ChargeTexts, type ChargeType } from './charge-texts';

describe('ChargeTexts', () => {
  it('falls back on the stored text only for its own type, and only when the service has answered', async () => {
    const fixture = new SessionFixture();
    const read = (type: ChargeType, code?: string, content?: string) => {
      // Without a code there is no answer for the address, which plays a service that does not
      // reply.
      fixture.answers = code ? { [`GET /policies/${type}/0`]: { code, data: { content } } } : {};
      return TestBed.inject(ChargeTexts).read(type);
    };
    expect(await read('5', '200', '<p>甲</p><p>乙</p>')).toBe('甲<p>乙</p>');
    expect(await read('5', '200', '')).toBe('');
    expect(await read('5')).toBe('');
    expect(await read('6', '500')).toBe('');
    // The empty answer above stored nothing, so the first text is still there.
    expect(await read('5', '500')).toBe('甲<p>乙</p>');
    expect(await read('4', '200', '<p>丙</p>')).toBe('<p>丙</p>');
    // Type 4 has meanwhile replaced both the stored text and its type.
    expect(await read('5', '500')).toBe('');
  });
});
